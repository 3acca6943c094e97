import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import { playByHelp, turnTablet } from './helpPlayer';

interface DrawingState {
  feedback: string;
  strokes: { points: unknown[]; tool?: string }[];
  sheets: { hung: boolean; strokes: unknown[] }[];
  sheetIndex: number;
  controls: { name: string; enabled: boolean }[];
  canvas: { bounds: { x: number; y: number; width: number; height: number } };
}

const { open, state, expectState, control, tap } = childsHand<DrawingState>();

async function paperPoint(x: number, y: number) {
  const { bounds } = (await state()).canvas;
  return { x: bounds.x + bounds.width * x, y: bounds.y + bounds.height * y };
}

/** Everything can be pressed, whatever the shape of the screen. */
async function expectAllEnabled(): Promise<void> {
  const disabled = async () => (await state()).controls.filter(({ enabled }) => !enabled);
  await expect.poll(disabled).toEqual([]);
}

it.each([
  [568, 320, false],
  [360, 640, true],
])('is won by a child who only follows the help, on %d × %d (clumsy: %s)', async (width, height, clumsy) => {
  const app = await open('drawing', { width, height });
  await expectAllEnabled();
  await playByHelp(app, 'drawing', { clumsy });
  await expect.poll(async () => (await state()).sheets.filter(({ hung }) => hung).length).toBe(3);
});

it('is won by a hasty hand, past an empty sheet, a second finger, a call, Back and a turn while it paints', async () => {
  const app = await open('drawing', { width: 500, height: 500 });
  await expectAllEnabled();
  await tap('hang');
  await expectState({ feedback: 'empty-picture', sheetIndex: 0 });

  await app.hand.drag([await paperPoint(0.2, 0.3), await paperPoint(0.8, 0.7)], { lift: false });
  await app.hand.tap(await control('clear'), 1);
  await expectState({ feedback: 'painting', strokes: [{}] });
  await app.page.evaluate(() => document.querySelector<HTMLElement>('.game-back')?.click());
  await app.hand.up();
  await app.open('drawing');
  const { strokes } = await state();
  expect(strokes).toHaveLength(1);
  expect(strokes[0].points.length).toBeGreaterThan(5);

  // The storage is full from here on: what is painted now lives in memory only.
  await app.fillStorage();
  await tap('tool-star');
  await app.hand.down(await paperPoint(0.8, 0.2));
  await app.hand.cancel();
  await app.waitForState<DrawingState>(state => state.feedback === 'cancelled');
  await tap('tool-flower');
  await app.hand.down(await paperPoint(0.5, 0.2));
  await turnTablet(app, 320, 690);
  await app.hand.up();
  await expectAllEnabled();
  await expectState({ strokes: [{ tool: 'brush' }, { tool: 'star' }, { tool: 'flower' }] });
  await tap('undo');
  await expectState({ strokes: [{}, {}] });

  await tap('hang');
  for (const sheetIndex of [1, 2]) {
    await expectState({ sheetIndex, strokes: [], completed: false });
    await app.hand.tap(await paperPoint(0.5, 0.5));
    await tap('hang');
  }
  await expectState({ sheetIndex: 3, feedback: 'reward', completed: true });
});
