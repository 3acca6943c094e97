import { expect, it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openWorkshop, type WorkshopState } from './workshopFixture';

it('lets a boat be built by drags and taps, past wrong parts, a second finger, a turned tablet and a call', async () => {
  const { app, carry, control, expectState, tap } = await openWorkshop('boat', { width: 640, height: 400 });
  await carry('tool-1', 'target-2');
  await expectState({ mistakes: 1, cells: [-1, -1, -1] });

  await carry('tool-0', 'target-0', { lift: false });
  await app.hand.tap(await control('tool-2'), 1);
  await expectState({ held: 'g-boat-tool-0', selected: 0 });
  await turnTablet(app, 400, 640);
  await expectState({ held: null, cells: [-1, -1, -1] });
  await app.hand.up();

  await carry('tool-0', 'target-0', { lift: false });
  await app.hand.cancel();
  await expectState({ held: null, cells: [-1, -1, -1] });
  await carry('tool-0', 'target-0');
  await app.waitForState<WorkshopState>(({ cells }) => cells[0] === 0);

  // Two taps do what a drag does.
  await tap('tool-1', 'target-1');
  await app.waitForState<WorkshopState>(({ cells }) => cells[1] === 1);
  await tap('tool-2', 'target-2');
  await app.waitForState<WorkshopState>(({ phase }) => phase === 1);
  await tap('tool-2', 'target-0', 'target-1');
  await carry('tool-0', 'target-2');
  await expectState({ phase: 2, aux: [2, 2, 0], mistakes: 1 });

  // Home during the last show: it plays again, and then the sticker comes.
  await tap('act-0');
  await expectState({ done: true, playing: true });
  await app.leave();
  expect(await app.sticker('g-boat')).toBe(false);
  await app.open('g-boat');
  await expectState({ done: true, playing: true, aux: [2, 2, 0], round: 0 });
  await app.keepPlaying();
  expect(await app.sticker('g-boat')).toBe(true);
  await tap('act-0');
  await expectState({ done: false, round: 1, cells: [-1, -1, -1] });
  expect(app.output).toEqual([]);
});

it('keeps no memory of pieces that were dropped beside their places', async () => {
  const { app, control, expectState, state } = await openWorkshop('boat', {
    width: 480,
    height: 320,
    calm: true,
  });
  const tray = await control('tool-1');
  const beside = { x: tray.x + 90, y: tray.y + 40 };
  const drop = async () => {
    await app.waitForState<WorkshopState>(({ listens }) => listens);
    await app.hand.drag([tray, beside], { steps: 1 });
    await app.hand.frames(2);
  };
  await drop();
  await app.drawOnce();
  const { memory } = await state();
  for (let i = 0; i < 30; i++) await drop();
  await app.drawOnce();
  await expectState({ cells: [-1, -1, -1], mistakes: 0, memory });
});

it('is visited by an animal that answers a tap, which changes nothing in the game', async () => {
  const { app, expectState, state } = await openWorkshop('boat', { width: 844, height: 390 });
  await app.waitForState<WorkshopState>(({ visitor }) => visitor?.state === 'idle', 90_000);
  const { visitor, ...before } = await state();
  await app.hand.tap(visitor!);
  await app.waitForState<WorkshopState>(({ visitor }) => visitor?.state !== 'idle');
  await expectState({
    selected: before.selected,
    cells: before.cells,
    mistakes: 0,
    held: null,
  });
});
