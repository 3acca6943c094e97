// Opens the built game in a real browser, with the window, language, saved records and kind of input that a test or a
// picture needs. The environment variable DIST names another folder than `dist/`; SLOW=6 makes the machine six times
// slower.

import { resolve } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { findChromium, root } from '../../scripts/setup.mjs';
import { PAT } from '../../src/core/Pats';
import { Hand, type Point } from './hand';
import { type Served, serveFolder } from './serve';

export const builtFolder = resolve(root, process.env.DIST ?? 'dist');

/**
 * Makes a browser without a GPU draw faster, keeps it from looking for a network, and lets sounds play without a press.
 */
const BROWSER_ARGS = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--disable-gpu-compositing',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
  '--autoplay-policy=no-user-gesture-required',
];

/** A remark of the graphics driver that `output` leaves out. */
const DRIVER_REMARK = 'GPU stall due to ReadPixels';

/** How long to wait for the page and for a control. Long, since many pages at once make each of them slow. */
const MOST_PATIENCE_MS = 60_000;
const CONTROL_PATIENCE_MS = 15_000;

export interface AppOptions {
  width?: number;
  height?: number;
  touch?: boolean;
  language?: string;
  calm?: boolean;
  /** False opens the game as on a device that can't show the map, which is the quickest way into an activity. */
  map?: boolean;
  /** True draws from the start. Otherwise nothing is drawn, see `restPictures`. */
  pictures?: boolean;
  /** True lets the page register the offline worker, which downloads all files of the game. */
  offlineWorker?: boolean;
  /** The saved settings, by field. */
  settings?: Record<string, unknown>;
  /** The address of another server, in place of the one that serves the built folder. */
  url?: string;
  /** The query after the address, such as "?critters". */
  query?: string;
  browserArgs?: string[];
  /** Called before the page loads, for example to block a request. */
  prepare?(page: Page): Promise<void>;
}

export interface Target extends Point {
  name: string;
}

export class App {
  readonly hand: Hand;
  /** All that the page has written to the console, and its uncaught errors. */
  readonly output: string[] = [];

  constructor(
    readonly page: Page,
    touch: boolean,
  ) {
    this.hand = new Hand(page, touch);
    page.on('console', message => {
      if (!message.text().includes(DRIVER_REMARK)) this.output.push(`${message.type()}: ${message.text()}`);
    });
    page.on('pageerror', error => this.output.push(`uncaught: ${error.message}`));
  }

  /** Presses the start button and waits for the map, or for the grid of games in its place. */
  async start(): Promise<void> {
    await this.press('#start-button');
    await this.page.waitForSelector('#start-screen', { state: 'hidden' });
    await this.page.waitForSelector('.landmark, .fallback', { state: 'attached' });
    await this.stopPatting();
  }

  /** Reloads the page, as if the game were closed and opened again: only saved records come back. */
  async reload(): Promise<void> {
    await this.page.reload();
    await this.start();
  }

  /** Opens an activity by its label on the map or its button in the grid, and waits until it plays. */
  async open(id: string): Promise<void> {
    await this.choose(id);
    await this.plays().catch(() => {
      throw new Error(`${id} did not open. The page said: ${this.output.join('\n') || 'nothing'}`);
    });
  }

  async plays(): Promise<void> {
    await this.page.waitForFunction(() => {
      const stage = globalThis.__island?.game()?.scene.getScenes(true)[0]?.stage;
      return stage && !document.querySelector('#game .loading');
    });
    await this.settle();
  }

  /** Waits until the game has put its controls in their places, which it does in each frame. */
  settle(): Promise<void> {
    return this.hand.frames(2);
  }

  /** Presses an activity's label or grid button, without waiting for the activity. */
  choose(id: string): Promise<void> {
    return this.page.evaluate(activity => {
      const button =
        document.getElementById(`place-${activity}`) ?? document.querySelector(`[data-game="${activity}"]`);
      if (!(button instanceof HTMLElement)) throw new Error(`No button opens ${activity}`);
      button.click();
    }, id);
  }

  async back(): Promise<void> {
    await this.press('.game-back');
    await this.page.waitForSelector('#activity-shell', { state: 'hidden' });
    await this.page.waitForSelector('#world-shell:not(.arriving)');
  }

  /** Leaves the running activity at once. Returns what it has left in the graphics memory. */
  leave(): Promise<{ geometries: number; textures: number }> {
    return this.page.evaluate(() => {
      const game = globalThis.__island?.game();
      const { memory } = game?.scene.getScenes(true)[0]?.stage?.renderer.info ?? {};
      if (game) document.querySelector<HTMLElement>('.game-back')?.click();
      return { geometries: memory?.geometries ?? 0, textures: memory?.textures ?? 0 };
    });
  }

  /** Waits until the reward dialog takes presses, and goes on playing. */
  async keepPlaying(): Promise<void> {
    await this.page.waitForSelector('.scrim:not(.arriving) .reward-modal');
    await this.press('.reward-modal .keep');
    await this.page.waitForSelector('.reward-modal', { state: 'detached' });
    await this.stopPatting();
  }

  /** Waits until the next press is no pat any more. A new view ignores the hand that still pats on what led there. */
  async stopPatting(): Promise<void> {
    await this.pass(PAT.ms);
    await this.settle();
  }

  /**
   * Presses an element with real input, as soon as it takes presses. The driver's own `click` would wait until a
   * bobbing button stands still.
   */
  async press(selector: string): Promise<void> {
    await this.page.waitForSelector(`${selector}:not(.arriving:not(.scrim) *)`);
    await this.stopPatting();
    await this.page.click(selector, { force: true });
  }

  async middle(selector: string): Promise<Point> {
    const box = await this.page.locator(selector).boundingBox();
    if (!box) throw new Error(`${selector} is not shown`);
    return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  }

  /** Waits by the page's own clock. However slow the page is, all that it had planned for sooner has happened then. */
  pass(ms: number): Promise<void> {
    return this.page.evaluate(time => new Promise(done => setTimeout(done, time)), ms);
  }

  /** Makes all further saving fail. */
  fillStorage(): Promise<void> {
    return this.page.evaluate(() => {
      Storage.prototype.setItem = () => {
        throw new Error('full');
      };
    });
  }

  /**
   * Stops drawing, since without a GPU one picture takes longer than ten frames of all else. The page works as if it
   * drew: games play on, and the renderers count what their frames would draw.
   */
  async restPictures(rest = true): Promise<void> {
    await this.page.evaluate(value => {
      globalThis.__picturesRest = value;
    }, rest);
  }

  /** Draws the present picture, then stops drawing again. */
  async drawOnce(): Promise<void> {
    await this.restPictures(false);
    await this.hand.frames(2);
    await this.restPictures();
  }

  /** Hides the page, as when another app comes to the front, or shows it again. */
  hide(hidden: boolean): Promise<void> {
    return this.page.evaluate(value => {
      const visibilityState = value ? 'hidden' : 'visible';
      Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true });
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  }

  /** What the running scene's `getState` returns, as plain data. */
  async state<T>(): Promise<T> {
    const state = await this.page.evaluate(() =>
      JSON.stringify(__island.game()?.scene.getScenes(true)[0].getState()),
    );
    return JSON.parse(state);
  }

  /** Waits until a condition on the running scene's state holds. The condition runs in the page. */
  async waitForState<T>(condition: (state: T) => boolean, timeout?: number): Promise<void> {
    const source = `(${condition})(globalThis.__island.game().scene.getScenes(true)[0].getState())`;
    await this.page.waitForFunction(source, undefined, { timeout });
  }

  /** The place on the page of a control of the running scene, as soon as the child can use it. */
  async control(name: string): Promise<Target> {
    for (const asked = Date.now(); Date.now() - asked < CONTROL_PATIENCE_MS; await this.hand.frames(1)) {
      const target = (await this.controls()).find(control => control.name === name);
      if (target) return target;
    }
    throw new Error(`The scene has no control "${name}"`);
  }

  /** All controls that the child can use now, in page pixels. The help would show the same ones. */
  controls(): Promise<Target[]> {
    return this.page.evaluate(() => {
      const game = __island.game();
      if (!game) throw new Error('No activity is running');
      const box = game.canvas.getBoundingClientRect();
      const controls = game.scene.getScenes(true)[0].helpTargets?.() ?? [];
      return controls.map(({ name, x, y }) => ({ name, x: box.left + x, y: box.top + y }));
    });
  }

  sticker(id: string): Promise<boolean> {
    return this.page.evaluate(
      activity =>
        JSON.parse(localStorage.getItem('quillmere-v1') ?? '{}').stickers?.includes(activity) ?? false,
      id,
    );
  }

  close(): Promise<void> {
    return this.page.context().close();
  }
}

let served: Promise<Served> | undefined;
const browsers = new Map<string, Promise<Browser>>();

function browserWith(args: string[]): Promise<Browser> {
  const key = args.join(' ');
  const known = browsers.get(key);
  if (known) return known;
  const browser = chromium.launch({ executablePath: findChromium(), args: [...BROWSER_ARGS, ...args] });
  browsers.set(key, browser);
  return browser;
}

/** Opens the title screen with nothing saved. All pages of a test file share one browser and one server. */
export async function openApp(options: AppOptions = {}): Promise<App> {
  const { width = 640, height = 400, touch = false, language = 'en-GB', calm = false } = options;
  if (!options.url) served ??= serveFolder(builtFolder);
  const url = options.url ?? (await served)!.url;
  const browser = await browserWith(options.browserArgs ?? []);
  const context = await browser.newContext({
    viewport: { width, height },
    hasTouch: touch,
    isMobile: touch,
    locale: language,
    reducedMotion: calm ? 'reduce' : 'no-preference',
  });
  await context.addInitScript(settings => {
    if (!settings || sessionStorage.getItem('seeded')) return;
    sessionStorage.setItem('seeded', 'yes');
    localStorage.setItem('quillmere-v1', JSON.stringify(settings));
  }, options.settings);
  await context.addInitScript(letPicturesRest, !options.pictures);
  if (!options.offlineWorker) await context.addInitScript(refuseOfflineWorker);
  if (options.map === false) await context.addInitScript(refuseMap);
  const page = await context.newPage();
  page.setDefaultTimeout(MOST_PATIENCE_MS);
  await slowDown(page);
  const app = new App(page, touch);
  await options.prepare?.(page);
  await page.goto(url + (options.query ?? ''));
  await page.waitForSelector('#start-button');
  return app;
}

async function slowDown(page: Page): Promise<void> {
  const rate = Number(process.env.SLOW);
  if (!rate) return;
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate });
}

declare global {
  var __picturesRest: boolean | undefined;
}

/** Makes `restPictures` possible. Runs in the page, before anything can draw. */
function letPicturesRest(atFirst: boolean): void {
  globalThis.__picturesRest = atFirst;
  const contexts = [WebGLRenderingContext.prototype, WebGL2RenderingContext.prototype];
  for (const context of contexts as unknown as Record<string, (...values: unknown[]) => void>[]) {
    for (const name of [
      'clear',
      'drawArrays',
      'drawElements',
      'drawArraysInstanced',
      'drawElementsInstanced',
    ]) {
      const draw = context[name];
      if (!draw) continue;
      context[name] = function (...values) {
        if (!globalThis.__picturesRest) draw.apply(this, values);
      };
    }
  }
}

/** Runs in the page, and makes the registration of the offline worker fail. */
function refuseOfflineWorker(): void {
  ServiceWorkerContainer.prototype.register = () => Promise.reject(new Error('Not in this test'));
}

/**
 * Runs in the page, and refuses the first request for 3D, which is the map's. The page then warns of it, as it should.
 */
function refuseMap(): void {
  const { prototype } = HTMLCanvasElement;
  const { getContext } = prototype;
  prototype.getContext = function (this: HTMLCanvasElement, kind: string, options?: unknown) {
    if (kind !== 'webgl2') return getContext.call(this, kind, options);
    prototype.getContext = getContext;
    const { warn } = console;
    console.warn = () => {
      console.warn = warn;
    };
    return null;
  } as typeof getContext;
}

/** Closes the browsers and the server. Call it once, at the end of a test file. */
export async function closeAll(): Promise<void> {
  for (const browser of browsers.values()) await (await browser).close();
  browsers.clear();
  await (await served)?.close();
  served = undefined;
}
