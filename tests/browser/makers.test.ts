// Tests that workshops leave nothing in the graphics memory, which only a browser can tell.

import { it } from 'vitest';
import { childsHand } from './childsHand';

interface WorkshopState {
  listens: boolean;
  memory: { geometries: number };
}

const { open, state, control, expectState } = childsHand<WorkshopState>();

it('pieces that are dropped beside their places keep no memory', async () => {
  const app = await open('g-boat', { width: 480, height: 320, calm: true });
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
