// The way through the game that every child takes, and what must hold when a step of it goes wrong.

import { afterAll, afterEach, expect, test } from 'vitest';
import { type App, type AppOptions, closeAll, openApp } from './harness';

let app: App;

async function launch(options: AppOptions = {}): Promise<void> {
  app = await openApp(options);
}

afterEach(() => app.close());
afterAll(closeAll);

const isHidden = (selector: string) =>
  app.page.$eval(selector, element => (element as HTMLElement).hidden || element.matches('[hidden] *'));
const retryButton = () => app.page.waitForSelector('#game .retry');

test('from the title over the sea into a game and home again', async () => {
  await launch({ pictures: true });
  expect(await app.page.$eval('#world-shell', world => (world as HTMLElement).inert)).toBe(true);
  await app.start();
  await app.page.keyboard.press('Escape');
  await app.open('icecream');
  expect(await isHidden('#world-shell')).toBe(true);
  expect(await app.page.evaluate(() => __island.view())).toBe('sea');
  await app.back();
  expect(await isHidden('#world-shell')).toBe(false);
  expect(await app.page.evaluate(() => __island.game())).toBeNull();
  expect(await app.page.evaluate(() => document.activeElement?.closest('#world') !== null)).toBe(true);
  await app.open('icecream');
  await app.page.keyboard.press('Escape');
  expect(await isHidden('#activity-shell')).toBe(true);
  expect(app.output).toEqual([]);
});

test('a press before the sea is ready is answered at once, and the title leaves when it is', async () => {
  await launch({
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
  await app.press('#start-button');
  await app.page.waitForSelector('#start-screen.starting');
  expect(await isHidden('#start-screen')).toBe(false);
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
  await launch({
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

test('the longest name stands on the narrowest phone, in two lines where it has several words', async () => {
  const heightOf = async (wordmark: string) => {
    await launch({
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
  await launch({
    map: false,
    async prepare(page) {
      fetched = page.waitForRequest(/phaser-.*\.js$/);
    },
  });
  await fetched;
  expect(await isHidden('#start-screen')).toBe(false);
});

test('a map that fails half-way leaves nothing behind, and the grid takes its place', async () => {
  await launch({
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
  expect(await app.page.$$eval('.fallback [data-game]', buttons => buttons.length)).toBe(60);
  expect(await app.page.$$eval('#world canvas, .landmark', left => left.length)).toBe(0);
  expect(app.output).toEqual([expect.stringContaining('no map today')]);
});

test('of two hurried presses the later one counts, and none after Back', async () => {
  await launch({ map: false });
  await app.start();
  await app.choose('memory');
  await app.open('bubbles');
  const keys = () =>
    app.page.evaluate(() =>
      __island
        .game()
        ?.scene.getScenes(true)
        .map(scene => scene.sys.settings.key),
    );
  expect(await keys()).toEqual(['bubbles']);
  expect(await app.page.$$eval('#game canvas', canvases => canvases.length)).toBe(2);
  await app.back();
  await app.choose('garden');
  await app.back();
  await app.page.waitForLoadState('networkidle');
  expect(await app.page.evaluate(() => __island.game())).toBeNull();
  expect(await app.page.$$eval('#game > *', children => children.length)).toBe(0);
});

test('a game whose scripts did not come opens with the next try', async () => {
  await launch({ map: false });
  await app.start();
  await app.page.route('**/assets/**', route => route.abort());
  await app.choose('memory');
  await retryButton();
  await app.page.unroute('**/assets/**');
  await app.press('.retry');
  await app.plays();
});

test('scripts that fail again are asked for by a fresh page', async () => {
  await launch({ map: false });
  await app.start();
  await app.page.route('**/assets/**', route => route.abort());
  await app.choose('memory');
  await (await retryButton()).click();
  await app.page.waitForFunction(() => document.querySelector('#game .retry'));
  // The page alone would answer, and come back blank.
  await (await retryButton()).evaluate(button => Object.assign(globalThis, { pressed: button }));
  await app.press('.retry');
  await app.page.waitForFunction(
    () => document.querySelector('#game .retry') !== (globalThis as { pressed?: Element }).pressed,
  );
  await retryButton();
  await app.page.unroute('**/assets/**');
  await Promise.all([app.page.waitForEvent('load'), app.press('.retry')]);
  await app.start();
  await app.open('memory');
});

test('a game that cannot set its scene says so, and the way home stays open', async () => {
  await launch({ map: false });
  await app.start();
  await app.page.evaluate(() => {
    const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, kind: string) {
      return kind === 'webgl2' ? null : getContext.call(this, kind);
    } as typeof getContext;
    Object.assign(globalThis, { mend: () => (HTMLCanvasElement.prototype.getContext = getContext) });
  });
  await app.choose('music');
  await retryButton();
  await app.back();
  await app.choose('music');
  await retryButton();
  await app.page.evaluate('mend()');
  await app.press('.retry');
  await app.plays();
});

test('a game goes on after an error in one of its frames', async () => {
  await launch({ map: false });
  await app.start();
  await app.open('music');
  await app.page.evaluate(() => {
    const scene = __island.game()!.scene.getScenes(true)[0] as unknown as {
      time: { delayedCall(delay: number, callback: () => void): void };
    };
    scene.time.delayedCall(1, () => {
      scene.time.delayedCall(1, () => Object.assign(globalThis, { wentOn: true }));
      throw new Error('a bad moment');
    });
  });
  await app.page.waitForFunction('globalThis.wentOn');
  expect(app.output).toEqual([expect.stringContaining('a bad moment')]);
});

test('Back saves at once, past a teardown that fails and with the game asleep, and frees the graphics', async () => {
  await launch({ map: false });
  await app.start();
  await app.open('drawing');
  const saved = await app.page.evaluate(() => {
    const game = __island.game()! as unknown as { loop: { sleep(): void } };
    const scene = __island.game()!.scene.getScenes(true)[0] as unknown as {
      onCleanup(teardown: () => void): void;
    };
    const kept = {
      saved: false,
      canvases: [...document.querySelectorAll<HTMLCanvasElement>('#game canvas')],
    };
    Object.assign(globalThis, { kept });
    scene.onCleanup(() => {
      kept.saved = true;
    });
    scene.onCleanup(() => {
      throw new Error('a bad teardown');
    });
    game.loop.sleep();
    document.querySelector<HTMLElement>('.game-back')!.click();
    return kept.saved;
  });
  expect(saved).toBe(true);
  expect(await isHidden('#activity-shell')).toBe(true);
  expect(app.output).toEqual([expect.stringContaining('a bad teardown')]);
  await app.page.waitForFunction(() => {
    const { kept } = globalThis as unknown as { kept: { canvases: HTMLCanvasElement[] } };
    return kept.canvases.every(canvas =>
      (canvas.getContext('webgl2') ?? canvas.getContext('webgl'))?.isContextLost(),
    );
  });
});

test('Back leads out of the underwater kingdom by the way the child came in', async () => {
  await launch({ calm: true });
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

test('without 3D every game has its button, and opening one is answered', async () => {
  await launch({ browserArgs: ['--disable-3d-apis'] });
  await app.start();
  expect(await app.page.$$eval('.fallback [data-game]', buttons => buttons.length)).toBe(60);
  await app.choose('drawing');
  await retryButton();
  await app.back();
  expect(await app.page.isVisible('.fallback')).toBe(true);
});

test('a resize and a change of language restart the game in place', async () => {
  await launch({ map: false });
  await app.start();
  await app.open('memory');
  await app.page.evaluate(() => {
    const game = __island.game()!;
    const scene = game.scene.getScenes(true)[0];
    Object.assign(globalThis, { before: { game, scene, stage: scene.stage } });
  });
  const restarted = () =>
    app.page.waitForFunction(() => {
      const { before } = globalThis as unknown as {
        before: { game: unknown; scene: unknown; stage: unknown };
      };
      const game = __island.game();
      const scene = game?.scene.getScenes(true)[0];
      if (!scene?.stage || scene.stage === before.stage) return false;
      before.stage = scene.stage;
      return game === before.game && scene === before.scene;
    });
  await app.page.setViewportSize({ width: 420, height: 560 });
  await restarted();
  expect(
    await app.page.$eval('#game canvas:last-of-type', canvas => canvas.getBoundingClientRect().toJSON()),
  ).toMatchObject({
    x: 0,
    y: 0,
    width: 420,
    height: 560,
  });

  await app.page.evaluate(() => {
    Object.defineProperty(navigator, 'languages', { get: () => ['en-US'] });
    window.dispatchEvent(new Event('languagechange'));
  });
  await restarted();
  expect(await app.page.evaluate(() => document.documentElement.lang)).toBe('en-US');
});

test('two hands on the title or on a dialog do not zoom the page', async () => {
  await launch({ map: false, touch: true });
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
  await launch({ map: false });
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
  await launch({ map: false, touch: true });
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
  expect(await isHidden('#activity-shell')).toBe(false);
  await app.hand.down({ x: 320, y: 200 });
  await app.hand.cancel();
  await app.back();
  expect(app.output).toEqual([]);
});

test('twenty of the sixty games open and close in a row, and the sea still moves', async () => {
  await launch({ width: 320, height: 240 });
  await app.start();
  const ids = await app.page.$$eval('.landmark', labels =>
    labels.map(label => (label as HTMLElement).dataset.id!),
  );
  const games = ids.filter(id => !['main', 'reef', 'portal'].includes(id) && !id.startsWith('isle-'));
  expect(games).toHaveLength(60);

  // More than a browser keeps graphics contexts for: were one left behind, the map would lose its own.
  for (const id of games.filter((_, index) => index % 3 === 0)) {
    await app.open(id);
    expect(await app.leave(), id).toEqual({ geometries: 0, textures: 0 });
  }

  const fish = await app.page.evaluate(() => JSON.stringify(__islandWorld.wildlife));
  await app.page.waitForFunction(before => JSON.stringify(__islandWorld.wildlife) !== before, fish);
  expect(
    await app.page.$eval('#world canvas', canvas =>
      (canvas as HTMLCanvasElement).getContext('webgl2')?.isContextLost(),
    ),
  ).toBe(false);
  expect(app.output).toEqual([]);
});
