// Tests the way from the title over the map into a game and back, with all its buttons, also on devices that can't show
// the map.

import sharp from 'sharp';
import { afterAll, afterEach, expect, test } from 'vitest';
import { type App, closeAll, openApp } from './harness';

let app: App;

afterEach(() => app.close());
afterAll(closeAll);

test('from the title over the sea into a game and home again', async () => {
  app = await openApp();
  await app.drawOnce();
  expect(await app.page.$eval('#world-shell', world => (world as HTMLElement).inert)).toBe(true);
  await app.start();
  await app.page.keyboard.press('Escape');
  await app.open('icecream');
  await app.drawOnce();
  expect(await app.page.isHidden('#world-shell')).toBe(true);
  expect(await app.page.evaluate(() => __island.view())).toBe('sea');
  await app.back();
  await app.drawOnce();
  expect(await app.page.isHidden('#world-shell')).toBe(false);
  expect(await app.page.evaluate(() => __island.game())).toBeNull();
  expect(await app.page.evaluate(() => document.activeElement?.closest('#world') !== null)).toBe(true);
  await app.open('icecream');
  await app.page.keyboard.press('Escape');
  expect(await app.page.isHidden('#activity-shell')).toBe(true);
  expect(app.output).toEqual([]);
});

test('the help speaks even on a device that only speaks after a press has asked it to', async () => {
  app = await openApp({
    map: false,
    async prepare(page) {
      await page.addInitScript(() => {
        let unlocked = false;
        const spoken: string[] = [];
        const speechSynthesis = {
          getVoices: () => [{ lang: 'en-GB' }],
          cancel() {},
          speak({ text }: { text: string }) {
            unlocked ||= globalThis.event?.isTrusted ?? false;
            if (unlocked && text) spoken.push(text);
          },
        };
        class SpeechSynthesisUtterance {
          constructor(readonly text: string) {}
        }
        for (const [name, value] of Object.entries({ speechSynthesis, SpeechSynthesisUtterance, spoken }))
          Object.defineProperty(globalThis, name, { value });
      });
    },
  });
  await app.start();
  await app.open('g-dragon-bakery');
  await app.page.waitForFunction("spoken[0] === 'Tap to knead the dough'");
});

test('a browser that darkens all pages at night leaves the buttons light', async () => {
  app = await openApp({ map: false, calm: true });
  await app.page.emulateMedia({ colorScheme: 'dark' });
  const session = await app.page.context().newCDPSession(app.page);
  await session.send('Emulation.setAutoDarkModeOverride', { enabled: true });
  const { x, y } = await app.middle('#home-language');
  // Between the button's edge and its picture.
  const cream = await app.page.screenshot({ clip: { x: x - 2, y: y + 17, width: 4, height: 4 } });
  const { channels } = await sharp(cream).stats();
  expect(Math.min(...channels.map(({ mean }) => mean))).toBeGreaterThan(200);
});

test('a press before the sea is ready is answered at once, and the title leaves when it is', async () => {
  app = await openApp({
    map: false,
    async prepare(page) {
      await page.addInitScript(() => {
        const { requestAnimationFrame } = globalThis;
        let held: FrameRequestCallback[] | null = [];
        globalThis.requestAnimationFrame = callback =>
          held?.push(callback) ?? requestAnimationFrame(callback);
        const showFrames = () => {
          held?.forEach(requestAnimationFrame);
          held = null;
        };
        Object.assign(globalThis, { showFrames });
      });
    },
  });
  // No frame comes yet, and `press` would wait for one.
  await app.page.click('#start-button', { force: true });
  await app.page.waitForSelector('#start-screen.starting');
  expect(await app.page.isHidden('#start-screen')).toBe(false);
  await app.page.evaluate('showFrames()');
  await app.page.waitForSelector('#start-screen', { state: 'hidden' });
  await app.open('memory');
  expect(app.output).toEqual([]);
});

test("the title does not wait for the texts of the child's language, and they are shown as soon as they come", async () => {
  let send = () => {};
  const sent = new Promise<void>(done => {
    send = done;
  });
  app = await openApp({
    map: false,
    language: 'en-US',
    async prepare(page) {
      await page.route('**/en-US-*.json', route => sent.then(() => route.continue()));
    },
  });
  const waits = () => app.page.$eval('#start-screen', title => title.classList.contains('awaits-language'));
  expect(await waits()).toBe(true);
  await app.start();
  await app.page.waitForSelector('[data-game="g-dye"]:has-text("Colour")');
  send();
  await app.page.waitForSelector('[data-game="g-dye"]:has-text("Color")');
  expect(await waits()).toBe(false);
});

test('texts whose download failed are loaded again when a game opens', async () => {
  app = await openApp({
    map: false,
    language: 'en-US',
    async prepare(page) {
      await page.route('**/en-US-*.json', route => route.abort(), { times: 1 });
    },
  });
  await app.start();
  await app.page.waitForSelector('html[lang="en"]');
  await app.open('memory');
  await app.page.waitForSelector('html[lang="en-US"]');
});

test('the longest name stands on the narrowest phone, in two lines where it has several words', async () => {
  const heightOf = async (wordmark: string) => {
    app = await openApp({
      map: false,
      language: 'en-US',
      width: 320,
      height: 640,
      async prepare(page) {
        await page.route('**/en-US-*.json', async route => {
          const response = await route.fetch();
          const body = (await response.text()).replace(/("wordmark": )"[^"]*"/, `$1"${wordmark}"`);
          await route.fulfill({ response, body });
        });
      },
    });
    await app.page.waitForSelector(`#start-screen[aria-label="${wordmark}"]`);
    await app.page.evaluate(() => document.fonts.ready);
    await app.pass(100);
    const box = (await app.page.locator('.title-wordmark').boundingBox())!;
    expect(box.x, wordmark).toBeGreaterThan(0);
    expect(box.x + box.width, wordmark).toBeLessThan(320);
    return box.height;
  };
  const oneLine = await heightOf('Wwwwwwwwmmmmmmmmmm');
  await app.close();
  expect(await heightOf('Wwwwwwww mmmmmmmmm')).toBeGreaterThan(2 * oneLine);
});

test('the 2D library is fetched while the child is still at the title', async () => {
  let fetched: Promise<unknown> | undefined;
  app = await openApp({
    map: false,
    async prepare(page) {
      fetched = page.waitForRequest(/phaser-.*\.js$/);
    },
  });
  await fetched;
  expect(await app.page.isHidden('#start-screen')).toBe(false);
});

test('a map that fails half-way leaves nothing behind, and the grid takes its place', async () => {
  app = await openApp({
    async prepare(page) {
      await page.addInitScript(() => {
        const { observe } = ResizeObserver.prototype;
        ResizeObserver.prototype.observe = function (target, options) {
          if (target.id === 'world') throw new Error('no map today');
          observe.call(this, target, options);
        };
      });
    },
  });
  await app.start();
  expect(await app.page.$$eval('.fallback [data-game]', buttons => buttons.length)).toBeGreaterThanOrEqual(
    60,
  );
  expect(await app.page.$$eval('#world canvas, .landmark', left => left.length)).toBe(0);
  expect(app.output).toEqual([expect.stringContaining('no map today')]);
});

test('Back leads out of the underwater kingdom by the way the child came in', async () => {
  app = await openApp({ calm: true });
  await app.start();
  const goTo = async (place: string, view: string) => {
    await app.choose(place);
    await arriveAt(view);
  };
  const arriveAt = (view: string) =>
    app.page.waitForFunction(name => __islandWorld.view === name && !__islandWorld.navigation.busy, view);
  await goTo('reef', 'underwater');
  await app.press('#topbar .back');
  await arriveAt('sea');
  await goTo('main', 'island');
  await goTo('portal', 'underwater');
  expect(await app.page.getAttribute('#topbar .back', 'aria-label')).toBe('Back to the island');
  await app.page.keyboard.press('Escape');
  await arriveAt('island');
});

test("the browser's Back leads from a game over its island to the sea, and only from there out of the page", async () => {
  app = await openApp({ calm: true, touch: true });
  await app.hand.tap(await app.middle('#start-button'));
  await app.page.waitForSelector('#start-screen', { state: 'hidden' });
  const at = (view: string) =>
    app.page.waitForFunction(name => __islandWorld.view === name && !__islandWorld.navigation.busy, view);
  await app.choose('main');
  await at('island');
  await app.open('icecream');
  await app.press('#game-help');
  await app.page.goBack();
  await app.page.waitForSelector('#activity-shell', { state: 'hidden' });
  await at('island');
  await app.press('#topbar .book');
  await app.page.goBack();
  await app.page.waitForSelector('.scrim', { state: 'detached' });
  await app.page.goBack();
  await at('sea');
  await app.page.goBack();
  await at('sea');
  expect(app.output).toEqual([]);
  await app.page.goBack();
  expect(app.page.url()).toBe('about:blank');
});

test('without 3D every game has its button, and opening one is answered', async () => {
  app = await openApp({ browserArgs: ['--disable-3d-apis'] });
  await app.start();
  expect(await app.page.$$eval('.fallback [data-game]', buttons => buttons.length)).toBeGreaterThanOrEqual(
    60,
  );
  await app.choose('drawing');
  await app.page.waitForSelector('#game .retry');
  await app.back();
  expect(await app.page.isVisible('.fallback')).toBe(true);
});

test('two hands on the title or on a dialog do not zoom the page', async () => {
  app = await openApp({ map: false, touch: true });
  const spread = async () => {
    await app.hand.down({ x: 300, y: 380 });
    await app.hand.down({ x: 340, y: 380 }, 1);
    for (const reach of [60, 120, 180, 240]) {
      await app.hand.move({ x: 320 - reach, y: 380 });
      await app.hand.move({ x: 320 + reach, y: 380 }, 1);
    }
    await app.hand.up();
    await app.hand.up(1);
    return app.page.evaluate(() => visualViewport?.scale);
  };
  expect(await spread()).toBe(1);
  await app.start();
  await app.page.click('#topbar .book');
  expect(await spread()).toBe(1);
});

test('a redrawn bar leaves the keyboard on the same button', async () => {
  app = await openApp({ map: false });
  await app.start();
  const focused = () => app.page.evaluate(() => document.activeElement?.className);
  await app.page.focus('.sound-toggle');
  await app.page.keyboard.press('Enter');
  expect(await focused()).toContain('sound-toggle');
  await app.open('drawing');
  await app.page.focus('.game-look');
  await app.page.keyboard.press('Enter');
  expect(await focused()).toContain('game-look');
  expect(await app.page.getAttribute('.game-look', 'aria-pressed')).toBe('false');
});

test('a button counts each press once, also by a finger that slides or beside a resting thumb, but not the thumb', async () => {
  app = await openApp({ map: false, touch: true });
  await app.hand.down({ x: 20, y: 380 }, 1);
  await app.hand.tap(await app.middle('#start-button'));
  await app.page.waitForSelector('#start-screen', { state: 'hidden' });
  await app.hand.up(1);

  const presses = () => app.page.evaluate(() => (globalThis as unknown as { presses: number }).presses);
  const counted = (count: number) => expect.poll(presses, { timeout: 20_000 }).toBe(count);
  await app.page.evaluate(() => {
    Object.assign(globalThis, { presses: 0 });
    document.querySelector('.sound-toggle')!.addEventListener('click', () => {
      (globalThis as unknown as { presses: number }).presses++;
    });
  });
  const sound = await app.middle('.sound-toggle');
  await app.hand.tap(sound);
  await counted(1);
  const slide = [-18, 18].map(away => ({ x: sound.x + away, y: sound.y }));
  await app.hand.drag(slide, { steps: 2 });
  await counted(2);
  await app.hand.drag([sound, { x: sound.x, y: sound.y + 200 }]);
  await app.pass(500);
  expect(await presses()).toBe(2);

  await app.open('memory');
  await app.hand.down(await app.middle('.game-back'), 1);
  await app.hand.tap({ x: 320, y: 200 });
  await app.hand.up(1);
  await app.pass(500);
  expect(await app.page.isHidden('#activity-shell')).toBe(false);
  await app.hand.down({ x: 320, y: 200 });
  await app.hand.cancel();
  await app.back();
  expect(app.output).toEqual([]);
});
