import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, playByHelp, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface DrawingState {
  feedback: string;
  strokes: { points: unknown[]; tool?: string }[];
  sheets: { hung: boolean; strokes: unknown[] }[];
  sheetIndex: number;
  controls: { name: string; enabled: boolean }[];
  canvas: { bounds: { x: number; y: number; width: number; height: number } };
}

async function paperPoint(x: number, y: number) {
  const { bounds } = (await app.state<DrawingState>()).canvas;
  return { x: bounds.x + bounds.width * x, y: bounds.y + bounds.height * y };
}

const press = async (name: string) => app.hand.tap(await app.control(`drawing-${name}`));

/** Everything can be pressed, whatever the shape of the screen. */
async function expectAllEnabled(): Promise<void> {
  const { controls } = await app.state<DrawingState>();
  expect(controls.filter(control => !control.enabled).map(control => control.name)).toEqual([]);
}

it.each([
  [568, 320, false],
  [360, 640, true],
])('is won by a child who only follows the help, on %d × %d (clumsy: %s)', async (width, height, clumsy) => {
  app = await openToPlay('drawing', { width, height });
  await expectAllEnabled();
  await playByHelp(app, 'drawing', { clumsy });
  const { sheets } = await app.state<DrawingState>();
  expect(sheets.filter(sheet => sheet.hung)).toHaveLength(3);
});

it('is won by a hasty hand, past an empty sheet, a second finger, a call, Back and a turn while it paints', async () => {
  app = await openToPlay('drawing', { width: 500, height: 500 });
  await expectAllEnabled();
  await press('hang');
  expect(await app.state()).toMatchObject({ feedback: 'empty-picture', sheetIndex: 0 });

  await app.hand.drag([await paperPoint(0.2, 0.3), await paperPoint(0.8, 0.7)], { lift: false });
  await app.hand.tap(await app.control('drawing-clear'), 1);
  expect(await app.state()).toMatchObject({ feedback: 'painting', strokes: [{}] });
  await app.page.evaluate(() => document.querySelector<HTMLElement>('.game-back')?.click());
  await app.hand.up();
  await app.open('drawing');
  const { strokes } = await app.state<DrawingState>();
  expect(strokes).toHaveLength(1);
  expect(strokes[0].points.length).toBeGreaterThan(5);

  // The storage is full from here on: what is painted now lives in memory only.
  await app.fillStorage();
  await press('tool-star');
  await app.hand.down(await paperPoint(0.8, 0.2));
  await app.hand.cancel();
  await app.waitForState<DrawingState>(state => state.feedback === 'cancelled');
  await press('tool-flower');
  await app.hand.down(await paperPoint(0.5, 0.2));
  await turnTablet(app, 320, 690);
  await app.hand.up();
  await expectAllEnabled();
  const turned = await app.state<DrawingState>();
  expect(turned.strokes.map(stroke => stroke.tool)).toEqual(['brush', 'star', 'flower']);
  await press('undo');
  expect((await app.state<DrawingState>()).strokes).toHaveLength(2);

  await press('hang');
  for (const sheetIndex of [1, 2]) {
    expect(await app.state()).toMatchObject({ sheetIndex, strokes: [], completed: false });
    await app.hand.tap(await paperPoint(0.5, 0.5));
    await press('hang');
  }
  expect(await app.state()).toMatchObject({ sheetIndex: 3, feedback: 'reward', completed: true });
});
