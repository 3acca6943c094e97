import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll, openApp } from './harness';
import { playByHelp } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface DrawingState {
  strokes: { points: unknown[]; tool?: string }[];
  sheets: { hung: boolean; strokes: unknown[] }[];
  sheetIndex: number;
  selected: number;
  controls: { id: string; enabled: boolean }[];
  canvas: { bounds: { x: number; y: number; width: number; height: number } };
  pointer: number | null;
}

async function paperPoint(x: number, y: number) {
  const { bounds } = (await app.state<DrawingState>()).canvas;
  return { x: bounds.x + bounds.width * x, y: bounds.y + bounds.height * y };
}

it.each([
  [844, 390, false],
  [390, 700, true],
])('is won by a child who only follows the help, on %d × %d (clumsy: %s)', async (width, height, clumsy) => {
  app = await openApp({ width, height, touch: true });
  await app.start();
  await app.open('drawing');
  await playByHelp(app, 'drawing', { clumsy });
  const { sheets } = await app.state<DrawingState>();
  expect(sheets.filter(sheet => sheet.hung)).toHaveLength(3);
});

it('every control can be pressed in each shape of screen', async () => {
  app = await openApp({ width: 360, height: 640 });
  await app.start();
  for (const [width, height] of [
    [360, 640],
    [390, 844],
    [640, 400],
    [500, 500],
  ]) {
    await app.page.setViewportSize({ width, height });
    await app.open('drawing');
    const { controls } = await app.state<DrawingState>();
    expect(controls.filter(control => !control.enabled).map(control => control.id)).toEqual([]);
    await app.back();
  }
});

it('keeps a stroke that Back interrupts, and a sheet where the storage refuses', async () => {
  app = await openApp({ width: 640, height: 400, touch: true });
  await app.start();
  await app.open('drawing');
  await app.hand.drag([await paperPoint(0.2, 0.3), await paperPoint(0.8, 0.7)], { lift: false });
  await app.page.evaluate(() => document.querySelector<HTMLElement>('.game-back')?.click());
  await app.hand.up();
  await app.open('drawing');
  const { strokes } = await app.state<DrawingState>();
  expect(strokes).toHaveLength(1);
  expect(strokes[0].points.length).toBeGreaterThan(5);

  await app.page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new Error('full');
    };
  });
  await app.hand.tap(await app.control('drawing-tool-star'));
  await app.hand.tap(await paperPoint(0.5, 0.2));
  await app.page.setViewportSize({ width: 400, height: 640 });
  await app.page.waitForFunction(() => {
    const scene = __island.game()?.scene.getScenes(true)[0] as unknown as { W: number };
    return scene?.W === 400;
  });
  const turned = await app.state<DrawingState>();
  expect(turned.strokes.map(stroke => stroke.tool)).toEqual(['brush', 'star']);
});
