// What only the browser shows of the sky games: how much of them the graphics chip keeps.

import { it } from 'vitest';
import { childsHand } from './childsHand';

const { open, state, expectState, tap } = childsHand<{ memory: { geometries: number } }>();

it('keeps nothing of the pieces that it has put away', async () => {
  // With calm motion no bird flies into the picture, and into the count, meanwhile.
  const calm = { width: 568, height: 320, settings: { reducedMotion: true } };
  const app = await open('g-cloud-weather', calm);
  // The last pieces come when the first ones stand.
  await app.pass(1500);
  const { geometries } = (await state()).memory;
  for (let round = 1; round <= 36; round++) {
    await tap('replay');
    await expectState({ round });
  }
  await app.hand.frames(2);
  await expectState({ memory: { geometries } });
});
