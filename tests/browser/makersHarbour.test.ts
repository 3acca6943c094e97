// What the help never does in the harbour's workshops: wheels turned back, too far or not to the end, and a load that is
// lifted again.

import { expect, it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openWorkshop } from './workshopFixture';

it('sets mirrors by quarter turns either way, past a call, a second finger and a turned tablet', async () => {
  const { app, control, expectState, tap, wind } = await openWorkshop('lighthouse', {
    width: 640,
    height: 400,
  });
  const [first, second, third] = [0, 1, 2].map(i => `target-${i}`);
  await wind(third, -1.8);
  await expectState({ cells: [0, 0, 3] });
  // All the way round, as the help's hand goes: each catches where it is right, whichever comes first.
  await wind(second, 2 * Math.PI);
  await expectState({ cells: [0, 2, 3] });
  await wind(first, 2 * Math.PI);
  await expectState({ cells: [1, 2, 3] });
  await tap(second);
  await expectState({ cells: [1, 3, 3] });

  await wind(second, 1, { lift: false });
  await app.hand.tap(await control(third), 1);
  await expectState({ held: 'g-lighthouse-target-1', cells: [1, 3, 3] });
  await app.hand.cancel();
  await expectState({ held: null, cells: [1, 3, 3] });
  await wind(second, 1, { lift: false });
  await turnTablet(app, 400, 640);
  await expectState({ held: null, cells: [1, 3, 3] });
  await app.hand.up();

  await tap('act-0');
  await expectState({ phase: 0, mistakes: 1 });
  await wind(second, -1.8);
  await expectState({ cells: [1, 2, 3] });
  await tap('act-0');
  await expectState({ phase: 1 });
  await tap(second);
  await expectState({ step: 0, mistakes: 2 });
  expect(app.output).toEqual([]);
});

it('lets a crate be lifted off the boat, to the other side or back into its tray', async () => {
  const { app, carry, expectState, tap } = await openWorkshop('cargo', { width: 844, height: 390 });
  await carry('tool-2', 'target-0');
  await expectState({ cells: [-1, -1, 0, -1, -1, -1] });
  await carry('lift-2', 'target-1');
  await expectState({ cells: [-1, -1, 1, -1, -1, -1] });
  await tap('act-0');
  await expectState({ done: false, mistakes: 1 });
  await carry('lift-2', 'return-2');
  await expectState({ cells: [-1, -1, -1, -1, -1, -1], mistakes: 1 });
  expect(app.output).toEqual([]);
});
