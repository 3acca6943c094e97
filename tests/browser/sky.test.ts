// What only the browser shows of the sky games: how much of them the graphics chip keeps.

import { it } from 'vitest';
import { childsHand } from './childsHand';

const { open, state, expectState, tap } = childsHand<{ memory: { geometries: number } }>();

it('keeps nothing of the pieces that it has put away', async () => {
  // With calm motion no bird flies into the picture, and into the count, meanwhile.
  const calm = { width: 568, height: 320, settings: { reducedMotion: true } };
  const app = await open('g-cloud-weather', calm);
  // Every third round asks for the same. By then all is there that stays.
  let geometries = 0;
  for (let round = 1; round <= 12; round++) {
    await tap('replay');
    await expectState({ round });
    if (round !== 3) continue;
    await app.pass(1500);
    geometries = (await state()).memory.geometries;
  }
  await app.hand.frames(2);
  await expectState({ memory: { geometries } });
});
