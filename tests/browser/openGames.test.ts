// Tests how games open, restart and close: with hurried presses, missing scripts and errors, and without leaving
// anything behind.

import { afterAll, afterEach, expect, test } from 'vitest';
import { type App, closeAll, openApp } from './harness';
import { playByHelp } from './helpPlayer';

let app: App;

afterEach(() => app.close());
afterAll(closeAll);

const retryButton = () => app.page.waitForSelector('#game .retry');

test('of two hurried presses the later one counts, and none after Back', async () => {
  app = await openApp({ map: false });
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
  // Its scripts are there by now, but Back comes in the same moment.
  await app.page.evaluate(() => {
    for (const button of ['[data-game="bubbles"]', '.game-back'])
      document.querySelector<HTMLElement>(button)!.click();
  });
  await app.pass(500);
  expect(await app.page.evaluate(() => __island.game())).toBeNull();
  expect(await app.page.$$eval('#game > *', children => children.length)).toBe(0);
});

test('the loading text stays until the game has drawn its first picture', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.page.evaluate(() => {
    new MutationObserver((_, watch) => {
      if (document.querySelector('#game .loading')) return;
      const stage = globalThis.__island?.game()?.scene.getScenes(true)[0]?.stage;
      Object.assign(globalThis, { drawn: stage?.renderer.info.render.frame });
      watch.disconnect();
    }).observe(document.getElementById('game')!, { childList: true });
  });
  await app.open('memory');
  expect(await app.page.evaluate('globalThis.drawn')).toBeGreaterThan(0);
});

test('a game whose scripts did not come opens with the next try', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.page.route('**/assets/**', route => route.abort());
  await app.choose('memory');
  await retryButton();
  await app.page.unroute('**/assets/**');
  await app.press('.retry');
  await app.plays();
});

test('after a second failure the page reloads to get the scripts', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.page.route('**/assets/**', route => route.abort());
  await app.choose('memory');
  await (await retryButton()).click();
  await app.page.waitForFunction(() => document.querySelector('#game .retry'));
  // The host still sends the page, but not its script. A reload would show nothing, so the game offers another try.
  await (await retryButton()).evaluate(button => Object.assign(globalThis, { pressed: button }));
  await app.press('.retry');
  await app.page.waitForFunction(
    () => document.querySelector('#game .retry') !== (globalThis as { pressed?: Element }).pressed,
  );
  await retryButton();
  await app.page.unroute('**/assets/**');
  await Promise.all([app.page.waitForEvent('load'), app.press('.retry')]);
  await app.plays();
});

test('a game whose scene fails says so, and Back still works', async () => {
  app = await openApp({ map: false });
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

test('a game that restarts before its first picture and fails says so', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.page.evaluate(() => {
    new MutationObserver((_, watch) => {
      if (!document.querySelector('#game .activity-diorama')) return;
      watch.disconnect();
      HTMLCanvasElement.prototype.getContext = () => null;
      window.dispatchEvent(new PageTransitionEvent('pageshow'));
    }).observe(document.getElementById('game')!, { childList: true });
  });
  await app.choose('music');
  await retryButton();
  expect(await app.page.$$eval('#game > *', children => children.length)).toBe(1);
});

test('a game goes on after an error in one of its frames', async () => {
  app = await openApp({ map: false });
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
  app = await openApp({ map: false });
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
  expect(await app.page.isHidden('#activity-shell')).toBe(true);
  expect(app.output).toEqual([expect.stringContaining('a bad teardown')]);
  await app.page.waitForFunction(() => {
    const { kept } = globalThis as unknown as { kept: { canvases: HTMLCanvasElement[] } };
    return kept.canvases.every(canvas =>
      (canvas.getContext('webgl2') ?? canvas.getContext('webgl'))?.isContextLost(),
    );
  });
});

test('a resize and a change of language restart the game in place', async () => {
  app = await openApp({ map: false });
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

test('a game that has shown its next move to a waiting child is forgotten once the child has left it', async () => {
  app = await openApp({ map: false });
  await app.start();
  await app.open('memory');
  await app.page.waitForSelector('.next-cue-arrow');
  await app.page.evaluate(() => {
    Object.assign(globalThis, { left: new WeakRef(__island.game()!.scene.getScenes(true)[0]) });
  });
  await app.back();
  const memory = await app.page.context().newCDPSession(app.page);
  await expect
    .poll(async () => {
      await memory.send('HeapProfiler.collectGarbage');
      return app.page.evaluate('left.deref() === undefined');
    })
    .toBe(true);
});

test('a picture whose graphics the system takes away for good is made anew, in a game and on the sea', async () => {
  app = await openApp();
  await app.start();
  const lose = (canvas: string) =>
    app.page.$eval(canvas, one =>
      (one as HTMLCanvasElement).getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext(),
    );
  await app.open('memory');
  await lose('#game .activity-diorama');
  await app.page.waitForFunction(() => {
    const canvas = document.querySelector<HTMLCanvasElement>('#game .activity-diorama');
    return canvas?.getContext('webgl2')?.isContextLost() === false;
  });
  await app.plays();
  await app.back();
  await Promise.all([app.page.waitForEvent('load'), lose('#world canvas')]);
  await app.start();
});

test('twenty of the sixty games open and close in a row, and the sea still moves', async () => {
  app = await openApp({ width: 320, height: 240 });
  await app.start();
  const ids = await app.page.$$eval('.landmark', labels =>
    labels.map(label => (label as HTMLElement).dataset.id!),
  );
  const games = ids.filter(id => !['main', 'reef', 'portal'].includes(id) && !id.startsWith('isle-'));
  expect(games.length).toBeGreaterThanOrEqual(60);

  // These are more games than a browser has graphics contexts. If they left theirs behind, the map would lose its own.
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

const greeted = () => app.page.waitForSelector('.scrim:not(.arriving) .reward-modal');
const stickers = () =>
  app.page.evaluate(() => JSON.parse(localStorage.getItem('quillmere-v1') ?? '{}').stickers ?? []);

test('a child who goes home during the last show is greeted there, and may play on', async () => {
  app = await openApp({ map: false, touch: true });
  await app.start();
  await app.open('g-jungle-ferry');
  await playByHelp(app, 'g-jungle-ferry', { until: ({ phase }: { phase: string }) => phase === 'travel' });
  // The system may end a hidden page without telling it, so the sticker must be stored by now.
  await app.hide(true);
  expect(await stickers()).toEqual(['g-jungle-ferry']);
  await app.hide(false);
  await app.back();
  await greeted();
  await app.press('.reward-modal .keep');
  await app.plays();
  await app.back();
});

test('a page that is closed during the last show has won, and plays on if the browser brings it back', async () => {
  app = await openApp({ map: false, touch: true });
  await app.start();
  await app.open('g-jungle-ferry');
  await playByHelp(app, 'g-jungle-ferry', { until: ({ phase }: { phase: string }) => phase === 'travel' });
  const tell = (type: string) =>
    app.page.evaluate(name => window.dispatchEvent(new PageTransitionEvent(name, { persisted: true })), type);
  await tell('pagehide');
  expect(await stickers()).toEqual(['g-jungle-ferry']);
  await tell('pageshow');
  await app.keepPlaying();
  await app.waitForState(({ phase }: { phase: string }) => phase === 'done');
  expect(app.output).toEqual([]);
});
