// Tests what only happens on laptops: a trackpad magnifies the page, the browser zooms, a mouse has two buttons, and
// keys are held down.

import type { CDPSession } from 'playwright-core';
import { afterAll, afterEach, expect, test } from 'vitest';
import { type App, closeAll, openApp } from './harness';

let app: App;

afterEach(() => app.close());
afterAll(closeAll);

const driver = (): Promise<CDPSession> => app.page.context().newCDPSession(app.page);
const strokes = async () => (await app.state<{ strokes: unknown[] }>()).strokes.length;

/** From now on, `globalThis.menu` tells whether the last right click has opened the browser's menu. */
const watchMenus = () =>
  app.page.evaluate(() => {
    window.addEventListener('contextmenu', event =>
      Object.assign(globalThis, { menu: !event.defaultPrevented }),
    );
  });

async function openPaper(): Promise<{ x: number; y: number }> {
  app = await openApp({ map: false });
  await app.start();
  await app.open('drawing');
  const { canvas } = await app.state<{ canvas: { bounds: DOMRect } }>();
  const { x, y, width, height } = canvas.bounds;
  return { x: x + width / 2, y: y + height / 2 };
}

test.each(['isle-orchard', 'memory'])(
  'where a pinch on the sea has magnified the page, a pinch in %s leads back',
  async place => {
    app = await openApp();
    await app.start();
    const session = await driver();
    const pinch = async (scaleFactor: number) => {
      // The driver magnifies this point as well, and refuses it if it then lies outside the window.
      const trackpad = { x: 120, y: 120, gestureSourceType: 'mouse' as const };
      await session.send('Input.synthesizePinchGesture', { ...trackpad, scaleFactor });
      return app.page.evaluate(() => visualViewport!.scale);
    };
    expect(await pinch(2)).toBeGreaterThan(1.9);
    await app.choose(place);
    if (place === 'memory') await app.plays();
    else await app.page.waitForFunction(() => __islandWorld.view !== 'sea' && !__islandWorld.navigation.busy);
    expect(await pinch(0.2)).toBe(1);
  },
);

test('a tap with two fingers opens no menu of the browser over the map', async () => {
  app = await openApp();
  await app.start();
  await watchMenus();
  await app.page.mouse.click(320, 200, { button: 'right' });
  await app.settle();
  expect(await app.page.evaluate('globalThis.menu')).toBe(false);
});

test('the browser’s own zoom leaves the game whole', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.open('memory');
  const session = await driver();
  for (const zoom of [1.25, 0.8]) {
    const size = { width: 640 / zoom, height: 400 / zoom };
    await session.send('Emulation.setDeviceMetricsOverride', {
      ...size,
      deviceScaleFactor: zoom,
      mobile: false,
    });
    await app.page.waitForFunction(
      ({ width, height }) =>
        [...document.querySelectorAll('#game canvas')].every(canvas => {
          const shown = canvas.getBoundingClientRect();
          return Math.abs(shown.width - width) < 1 && Math.abs(shown.height - height) < 1;
        }),
      size,
    );
  }
});

test('on a sharper screen the game is drawn anew, and the child carries on', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.open('garden');
  const bed = await app.control('garden-bed-0');
  await app.hand.down(await app.control('garden-seed-0'));
  await app.hand.move({ x: 320, y: 200 });
  const session = await driver();
  await session.send('Emulation.setDeviceMetricsOverride', {
    ...{ width: 640, height: 400 },
    deviceScaleFactor: 2,
    mobile: false,
  });
  await app.page.waitForFunction(() =>
    [...document.querySelectorAll<HTMLCanvasElement>('#game canvas')].every(
      ({ width, clientWidth }) => clientWidth > 0 && width === 2 * clientWidth,
    ),
  );
  expect(await app.state()).toMatchObject({ phase: 'dragging-seed' });
  await app.hand.move(bed);
  await app.hand.up();
  expect(await app.state()).toMatchObject({ beds: [{ kind: 0 }, null, null] });
});

test('only the first button plays, and a release that the page has not seen ends the press', async () => {
  const paper = await openPaper();
  const { mouse } = app.page;
  await watchMenus();
  const stroke = async (button: 'left' | 'right') => {
    await mouse.move(paper.x, paper.y);
    await mouse.down({ button });
    await mouse.move(paper.x + 30, paper.y + 10, { steps: 4 });
  };
  await stroke('right');
  await mouse.up({ button: 'right' });
  await app.settle();
  expect(await strokes()).toBe(0);
  expect(await app.page.evaluate('globalThis.menu')).toBe(false);

  await stroke('left');
  const session = await driver();
  const moveTo = (x: number) =>
    session.send('Input.dispatchMouseEvent', { type: 'mouseMoved', x, y: paper.y, buttons: 0 });
  await moveTo(paper.x + 40);
  const painted = await app.state<{ strokes: { points: unknown[] }[] }>();
  expect(painted.strokes).toHaveLength(1);
  for (const x of [10, 20, 30]) await moveTo(paper.x - x);
  await app.settle();
  expect(await app.state<{ strokes: unknown }>()).toMatchObject({ strokes: painted.strokes });
});

test('after a dark game, the loading text has the page’s own background', async () => {
  app = await openApp({ map: false });
  await app.start();
  const colour = () => app.page.$eval('#activity-shell', shell => getComputedStyle(shell).backgroundColor);
  const own = await colour();
  await app.open('bubbles');
  expect(await colour()).not.toBe(own);
  await app.back();
  await app.page.route('**/assets/**', route => route.abort());
  await app.choose('memory');
  await app.page.waitForSelector('#game .retry');
  expect(await colour()).toBe(own);
});

test('a key that is held presses once, and drumming keys do not dismiss a first sticker', async () => {
  await openPaper();
  const { keyboard } = app.page;
  await app.page.focus('#game-help');
  for (let repeat = 0; repeat < 3; repeat++) await keyboard.down('Enter');
  await keyboard.up('Enter');
  expect(await app.page.getAttribute('#game-help', 'aria-pressed')).toBe('true');
  await app.page.evaluate(() => {
    window.dispatchEvent(new CustomEvent('island:reward', { detail: 'drawing' }));
  });
  await app.page.waitForSelector('.arriving .reward-modal');
  await keyboard.press('Space');
  await keyboard.press('Enter');
  expect(await app.page.isVisible('.reward-modal')).toBe(true);
  await app.keepPlaying();
});

test('Space does not press again what the mouse has pressed', async () => {
  await openPaper();
  await app.press('#game-help');
  await app.stopPatting();
  await app.page.keyboard.press('Space');
  expect(await app.page.getAttribute('#game-help', 'aria-pressed')).toBe('true');
});

test('a flat hand on the keys does not leave the game', async () => {
  await openPaper();
  const { keyboard } = app.page;
  const plays = () => app.page.isVisible('#activity-shell');
  await app.page.focus('.game-back');
  for (const hand of [
    ['Space', 'Escape', 'Enter'],
    ['Escape', 'Enter', 'Space'],
  ]) {
    // The keys must come down together, however slow the driver is.
    await Promise.all(hand.map(key => keyboard.down(key)));
    await Promise.all(hand.map(key => keyboard.up(key)));
    await keyboard.press('Escape');
    expect(await plays()).toBe(true);
    await app.pass(1500);
  }
  await keyboard.press('Escape');
  expect(await plays()).toBe(false);
});

test('between the last move and its sticker no new press begins anything', async () => {
  const paper = await openPaper();
  await app.page.evaluate(() => {
    window.dispatchEvent(new CustomEvent('island:reward', { detail: 'drawing' }));
  });
  await app.hand.drag([paper, { x: paper.x + 30, y: paper.y }]);
  await app.keepPlaying();
  expect(await strokes()).toBe(0);
  await app.hand.drag([paper, { x: paper.x + 30, y: paper.y }]);
  await expect.poll(strokes).toBe(1);
});
