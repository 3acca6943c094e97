// What the help never does on the boards of Toybox Town: track that is turned too far, steps off the board and into the
// flower bed, and loads for another carriage.

import { expect, it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openWorkshop } from './workshopFixture';

it('lets track be turned past its place, and the train take only its own crates', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('train', { width: 640, height: 400 });
  const [first, straight, second, , , third] = [0, 1, 2, 3, 4, 5].map(i => `target-${i}`);
  await tap(straight, 'act-0');
  await expectState({ phase: 0, mistakes: 0, cells: [2, 2, 1, 0, 1, 0] });
  await tap(first, first, second);
  await turnTablet(app, 400, 640);
  await tap(first, first, first, third);
  await expectState({ phase: 0, cells: [3, 2, 2, 0, 1, 1] });
  await tap(straight);
  await expectState({ phase: 1 });

  await carry('tool-0', 'target-1');
  await expectState({ aux: [-1, -1, -1], mistakes: 1 });
  await carry('tool-0', 'target-0', { lift: false });
  await app.hand.cancel();
  await expectState({ held: null, aux: [-1, -1, -1], mistakes: 1 });
  await tap('tool-0', 'target-0');
  await expectState({ aux: [0, -1, -1] });
  await tap('creation');
  await expectState({ playing: true, phase: 1 });
  expect(app.output).toEqual([]);
});

it('keeps the robot on its tiles, and lets a step be taken back', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('robot', { width: 640, height: 400 });
  const [up, right, down] = [0, 1, 2].map(i => `target-${i}`);
  await tap(down);
  await expectState({ cells: [], mistakes: 1 });
  await tap(right, up);
  await expectState({ cells: [1], mistakes: 2 });
  await tap('creation', 'act-0', 'act-1');
  await expectState({ cells: [], mistakes: 2, phase: 0 });
  await tap(up, up);
  await turnTablet(app, 400, 640);
  await tap(right, right);
  await expectState({ cells: [0, 0, 1, 1], phase: 1, playing: true });

  await carry('tool-1', 'target-0');
  await expectState({ aux: [0, 0, 0], mistakes: 3 });
  await carry('tool-0', 'target-0');
  await expectState({ aux: [1, 0, 0], mistakes: 3 });
  expect(app.output).toEqual([]);
});
