// What the help never does with tiles, notes and marbles: neighbours a finger's breadth apart, second thoughts, and a
// machine that is started too early.

import { expect, it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openWorkshop } from './workshopFixture';

it('lays every tile of a mosaic in the cell it is dropped on, changes it, and takes it back', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('mosaic', { width: 844, height: 390 });
  await carry('tool-5', 'target-4');
  await expectState({ cells: [-1, -1, -1, -1, 5, -1, -1, -1, -1] });
  await tap('tool-1', 'target-3', 'target-7', 'target-4');
  await expectState({ cells: [-1, -1, -1, 1, 1, -1, -1, 1, -1] });
  await tap('act-1');
  await expectState({ cells: [-1, -1, -1, 1, 5, -1, -1, 1, -1], mistakes: 0 });

  await tap('act-0');
  await expectState({ phase: 0, mistakes: 1 });
  expect(app.output).toEqual([]);
});

it('plays the whole tune of a full music box, with calm motion too', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('musicbox', {
    width: 640,
    height: 400,
    calm: true,
  });
  await tap('tool-3', ...[0, 1, 2, 3, 4, 5, 6].map(peg => `target-${peg}`));
  await tap('act-0');
  await expectState({ cells: [3, 3, 3, 3, 3, 3, 3, -1], phase: 0, mistakes: 1 });
  await carry('tool-0', 'target-7');
  await expectState({ cells: [3, 3, 3, 3, 3, 3, 3, 0] });
  const start = Date.now();
  await tap('act-0');
  await expectState({ phase: 1, playing: false });
  expect(Date.now() - start).toBeGreaterThan(2000);
  expect(app.output).toEqual([]);
});

it('rolls a marble home once its ramps lie right, also when the tablet is turned meanwhile', async () => {
  const { app, expectState, tap } = await openWorkshop('marble', { width: 640, height: 400 });
  const ramp = (i: number) => `target-${i}`;
  // Once too often, and a marble that is sent off too early: neither is a mistake.
  await tap(ramp(0), ramp(0), 'act-0');
  await expectState({ cells: [2, 0, 0], step: 0, mistakes: 0 });
  await tap(ramp(0), ramp(0), ramp(1), ramp(1), ramp(2));
  await turnTablet(app, 400, 640);
  await expectState({ cells: [0, 0, 0], step: 1, displayedStep: 1, playing: false, mistakes: 0 });
  expect(app.output).toEqual([]);
});
