import { it } from 'vitest';
import { openWorkshop, type WorkshopState } from './workshopFixture';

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
