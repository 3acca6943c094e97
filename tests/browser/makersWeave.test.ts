// What the help never does at the loom, the dye tub and the press: the wrong yarn, muddled dyes, half a turn too little.

import { expect, it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openWorkshop } from './workshopFixture';

it('weaves from either side, past the wrong yarn, a turned tablet and a tassel on a tassel', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('loom', { width: 640, height: 400 });
  await carry('tool-1', 'target-0');
  await expectState({ mistakes: 1, step: 0, cells: [-1, -1, -1, -1] });
  await carry('tool-0', 'target-1', { lift: false });
  await turnTablet(app, 400, 640);
  await expectState({ held: null, step: 0 });
  await app.hand.up();
  await carry('tool-0', 'target-1');
  await expectState({ step: 1 });
  await tap('tool-1', 'target-1');
  await expectState({ step: 2 });
  await carry('tool-2', 'target-2');
  await expectState({ step: 3 });
  await carry('tool-1', 'target-0');
  await expectState({ phase: 1, cells: [0, 1, 2, 1], mistakes: 1 });
  await carry('tool-2', 'target-1');
  await expectState({ aux: [0, 3, 0] });
  await carry('tool-0', 'target-1');
  await expectState({ phase: 1, aux: [0, 1, 0], mistakes: 1 });
  expect(app.output).toEqual([]);
});

it('mixes dyes until they are right, and begins the next cloth when one hangs', async () => {
  const { app, expectState, push, tap, wind } = await openWorkshop('dye', {
    width: 400,
    height: 640,
    calm: true,
  });
  await tap('target-2', 'target-0', 'target-1');
  await expectState({ aux: [2, 0] });
  await tap('act-0');
  await expectState({ phase: 0, mistakes: 1, aux: [2, 0] });
  await tap('act-1');
  await expectState({ aux: [] });
  await push('target-1', -60);
  await tap('target-0');
  await expectState({ aux: [1, 0] });
  await push('act-0', 40);
  await expectState({ phase: 1 });
  await wind('act-0', 0.8);
  await expectState({ phase: 1 });
  await wind('act-0', 3.3);
  await expectState({ phase: 2 });
  await tap('act-0');
  await expectState({ phase: 0, step: 1, cells: [0], aux: [], mistakes: 1 });
  expect(app.output).toEqual([]);
});

it('prints whatever stamps were set, and keeps the frame that was chosen', async () => {
  const { app, carry, expectState, push, tap, wind } = await openWorkshop('print', {
    width: 844,
    height: 390,
    calm: true,
  });
  await carry('tool-2', 'target-1');
  await expectState({ cells: [-1, 2, -1] });
  await carry('tool-0', 'target-1');
  await expectState({ cells: [-1, 0, -1] });
  await tap('target-0', 'target-2');
  await expectState({ phase: 1, cells: [0, 0, 0] });
  await tap('target-0', 'target-1');
  await expectState({ step: 2 });
  await push('target-2', -60);
  await expectState({ phase: 2 });
  await wind('act-0', -3.3);
  await expectState({ phase: 3 });
  await tap('target-2');
  await expectState({ done: true, selected: 2, mistakes: 0 });
  await expect.poll(() => app.sticker('g-print'), { timeout: 10_000 }).toBe(true);
  expect(app.output).toEqual([]);
});
