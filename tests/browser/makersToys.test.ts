// What the help never does in Toybox Town's workshops: pieces for another place, towers too high, a crank turned by
// hand, rings out of their order, and a tablet turned while the kite is in the air.

import { expect, it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openWorkshop } from './workshopFixture';

it('fits the right stick, keeps colours that were chosen, and flies the rings in their order on a turned tablet', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('kite', { width: 640, height: 400 });
  await carry('tool-1', 'target-0');
  await expectState({ mistakes: 1, phase: 0, aux: [] });
  await carry('tool-0', 'target-0');
  await expectState({ aux: [1] });
  await carry('tool-1', 'target-1');
  await expectState({ phase: 1 });

  await carry('tool-2', 'target-0');
  await expectState({ cells: [2, -1, -1] });
  // The paint that was used last is still in hand.
  await tap('target-1');
  await expectState({ cells: [2, 2, -1] });
  await carry('tool-1', 'target-2');
  await expectState({ phase: 2, cells: [2, 2, 1] });
  for (const [ribbon, slot] of [2, 0, 1].entries()) await carry(`tool-${slot}`, `target-${ribbon}`);
  await expectState({ phase: 3, aux: [3, 1, 2] });

  await tap('act-0');
  await expectState({ phase: 4, playing: true });
  await turnTablet(app, 400, 640);
  await tap('target-1');
  await expectState({ step: 0, mistakes: 2 });
  await tap('target-0');
  await expectState({ step: 1, mistakes: 2 });
  expect(app.output).toEqual([]);
});

it('builds towers of any colours, and none higher than its outline', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('blocks', { width: 400, height: 640 });
  await carry('tool-2', 'target-0');
  await tap('act-0');
  await expectState({ phase: 0, mistakes: 1, cells: [1, 0, 0] });
  await carry('tool-0', 'target-0');
  await carry('tool-1', 'target-0');
  await expectState({ cells: [2, 0, 0], mistakes: 2, blockColors: [[2, 0], [], []] });
  for (const tower of [1, 1, 1, 2, 2]) await tap(`target-${tower}`);
  await expectState({ cells: [2, 3, 2], mistakes: 2 });
  await tap('act-0');
  await expectState({ phase: 1 });
  expect(app.output).toEqual([]);
});

it('turns the chosen piece with the crank, and lets it slip into its own outline alone', async () => {
  const { app, carry, expectState, tap, wind } = await openWorkshop('puzzle', { width: 844, height: 390 });
  await tap('tool-1');
  await wind('act-0', 3.6);
  await expectState({ selected: 1, aux: [0, 1, 0, 0, 0] });
  await carry('tool-1', 'target-2');
  await expectState({ mistakes: 1, cells: [-1, -1, -1, -1, -1] });
  await carry('tool-4', 'target-4');
  await expectState({ mistakes: 1, cells: [-1, -1, -1, -1, 4], aux: [0, 1, 0, 0, 0] });
  expect(app.output).toEqual([]);
});
