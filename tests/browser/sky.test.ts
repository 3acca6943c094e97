// Tests that sky games leave nothing in the graphics memory, which only a browser can tell.

import { it } from 'vitest';
import { childsHand } from './childsHand';

const { open, state, expectState, tap } = childsHand<{ memory: { geometries: number } }>();

it('keeps nothing of the pieces that it has put away', async () => {
  // With calm motion no bird flies into the picture and adds to the count.
  const calm = { width: 568, height: 320, settings: { reducedMotion: true } };
  const app = await open('g-cloud-weather', calm);
  // Every third round asks for the same things, so round 12 must need no more memory than round 3.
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
