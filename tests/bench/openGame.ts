// Opens any game in Node, without a browser, and plays it with fingers, time, calls and a turned tablet. Only one game
// can be open at a time, since it replaces the page, the clock and the random numbers for all code.

import type { BaseActivity } from '../../src/activities/BaseActivity';
import { gardenState, newGardenState } from '../../src/activities/gardenImmersiveScene/rules';
import type { ActivityId } from '../../src/core/activityIds';
import { replaceCounters } from '../../src/core/counters';
import { saveSettings, settings } from '../../src/core/settings';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { seededRandom } from '../../src/world/kit/random';
import { Clock } from './standIns/clock';
import type { Listeners } from './standIns/Listeners';
import { Page, type Size } from './standIns/page';
import { Game, type Scene } from './standIns/phaser';
import { replaceGlobals } from './standIns/replaceGlobals';
import { Tally } from './Tally';

export interface Point {
  x: number;
  y: number;
}

/** The length of a frame, as on a slow tablet. */
const FRAME_MS = 1000 / 30;

/** When the reward dialog opens and closes, in ms after the win. The game feels no new press from the win on. */
const REWARD_MS = { opens: 650, closes: 2000 };
/** After this time the last caption has gone. */
const LAST_WORDS_MS = 10_000;
/**
 * No test plays a game for so long. One that waits in a loop for what never comes ends here: no time limit of the test
 * could end it.
 */
const LONGEST_PLAY_MS = 4 * 3_600_000;

export interface OpenGameOptions extends Size {
  /** The seed of the random numbers. Another seed changes whatever the game leaves to chance. */
  seed?: number;
  /** What is stored on the device, by key. To go on with earlier work, pass the same map again. */
  kept?: Map<string, string>;
  /**
   * How long the page has been open when the game opens, in ms. Sounds remember when they last played, so a second game
   * in the same test file must open later than the first.
   */
  since?: number;
}

export async function openGame(id: ActivityId, options: OpenGameOptions): Promise<OpenGame> {
  const load = SCENE_LOADERS.get(id);
  if (!load) throw new Error(`No activity is called ${id}, only ${[...SCENE_LOADERS.keys()].join(', ')}`);
  return new OpenGame(id, (await load()) as unknown as new () => Scene, options);
}

export class OpenGame {
  /** All errors and warnings on the console. */
  readonly errors: string[] = [];
  readonly tally = new Tally();
  private readonly clock: Clock;
  private readonly page: Page;
  private readonly game: Game;
  private readonly giveBack: () => void;
  private readonly since: number;
  /** The time asked of `run` that has not been played yet, in ms: less than a frame. */
  private owed = 0;
  /** Called after each frame, for tests that watch closely. */
  everyFrame?: () => void;
  /** Whether a reward dialog is open, or about to open. */
  rewards = false;
  /** How often the game has been won since it was opened. */
  wins = 0;

  constructor(
    readonly id: ActivityId,
    Activity: new () => Scene,
    { width, height, seed = 1, kept = new Map(), since = 0 }: OpenGameOptions,
  ) {
    this.since = since;
    this.clock = new Clock(since);
    this.page = new Page({ width, height }, this.clock, kept);
    this.giveBack = this.takeOver(seed);
    Object.assign(this.page.canvas, { width, height });
    this.page.window.on('island:reward', this.showReward);
    this.game = new Game(this.page.canvas, new Activity());
    this.frame();
  }

  private takeOver(seed: number): () => void {
    const complain = (...said: unknown[]) => {
      this.errors.push(said.map(one => (one instanceof Error ? (one.stack ?? one.message) : one)).join(' '));
    };
    replaceCounters(this.tally);
    // The garden's state outlives its scene.
    Object.assign(gardenState, newGardenState());
    const giveBack = replaceGlobals({
      ...this.page.globals,
      ...this.clock.globals,
      chance: seededRandom(seed),
      console: { ...console, error: complain, warn: complain },
    });
    // The child has the stickers that are stored on the device, and no others.
    settings.stickers = [];
    saveSettings();
    return giveBack;
  }

  get scene(): BaseActivity {
    return this.game.scene as unknown as BaseActivity;
  }

  get size(): Size {
    return this.page.size;
  }

  /** In ms since the game was opened. */
  get now(): number {
    return this.clock.now - this.since;
  }

  /** Whether the sticker has been granted. The scene's own `won` is true earlier, while a last show still plays. */
  get hasSticker(): boolean {
    return settings.stickers.includes(this.id);
  }

  /** Whether a press would reach the game now. */
  get listens(): boolean {
    return this.game.input.enabled && !this.rewards;
  }

  /** Whether any finger is down. */
  get touched(): boolean {
    return this.game.input.pointers.some(({ active }) => active);
  }

  private readonly showReward = () => {
    const { setTimeout } = this.clock.globals;
    const { input } = this.game;
    this.wins++;
    this.rewards = true;
    setTimeout(() => {
      this.liftAll();
      input.enabled = false;
    }, REWARD_MS.opens);
    setTimeout(() => {
      this.rewards = false;
      input.enabled = true;
    }, REWARD_MS.closes);
  };

  /** Lets time pass, frame by frame. */
  run(ms: number): void {
    if (this.now > LONGEST_PLAY_MS) throw new Error(`${this.id}: what the test waits for never comes`);
    this.owed += ms;
    for (; this.owed > 0; this.owed -= FRAME_MS) this.frame();
  }

  private frame(): void {
    this.clock.pass(FRAME_MS);
    if (this.page.document.hidden) return;
    try {
      this.game.frame(this.clock.now, FRAME_MS);
      this.everyFrame?.();
    } catch (error) {
      console.error(error);
    }
  }

  // The child's fingers

  tap(at: Point, finger = 1): void {
    this.press(finger, at);
    this.run(FRAME_MS);
    this.lift(finger);
  }

  /** Where a finger is down. */
  finger(finger: number): Point | undefined {
    return this.game.finger(finger);
  }

  press(finger: number, at: Point): void {
    if (!this.rewards) this.game.press(finger, at);
  }

  move(finger: number, at: Point): void {
    this.game.move(finger, at);
  }

  lift(finger: number): void {
    this.game.lift(finger);
  }

  cancel(finger: number): void {
    this.game.lift(finger, true);
  }

  /** Presses at the first point, moves through the others in small steps, and lifts at the last. */
  drag(points: readonly Point[], steps = 4): void {
    this.press(1, points[0]);
    this.run(FRAME_MS);
    for (const to of points.slice(1)) this.slide(1, to, steps);
    this.lift(1);
  }

  /** Moves a finger that is down. */
  slide(finger: number, to: Point, steps = 4): void {
    const { x, y } = this.finger(finger) ?? to;
    for (let step = 1; step <= steps; step++) {
      const part = step / steps;
      this.move(finger, { x: x + (to.x - x) * part, y: y + (to.y - y) * part });
      this.run(FRAME_MS);
    }
  }

  // What happens to a tablet

  turn(width: number, height: number): void {
    this.page.size = { width, height };
    Object.assign(this.page.canvas, { width, height });
    this.scene.restart();
    this.frame();
  }

  /** The child leaves the page, and the browser brings it back. */
  comeBack(): void {
    this.scene.leave();
    this.scene.restart();
    this.frame();
  }

  hide(): void {
    this.page.hide(true);
  }

  show(): void {
    this.page.hide(false);
  }

  /** A phone call: all fingers are lifted as cancelled presses, and the page is hidden for `ms`. */
  call(ms: number): void {
    this.liftAll();
    this.hide();
    this.run(ms);
    this.show();
  }

  /** Another window has the focus for `ms`, while the game stays visible. */
  lookAway(ms: number): void {
    const { window, document } = this.page;
    document.hasFocus = () => false;
    window.dispatchEvent({ type: 'blur' });
    this.game.events.emit('blur');
    this.run(ms);
    document.hasFocus = () => true;
    window.dispatchEvent({ type: 'focus' });
    this.game.events.emit('focus');
  }

  liftAll(): void {
    for (const { identifier, active } of this.game.input.pointers) if (active) this.cancel(identifier);
  }

  /** The events that the game listens to, one entry for each listener. Those in its scene end with the scene. */
  get listening(): { page: string[]; scene: string[] } {
    const { window, document, shell, game, canvas } = this.page;
    const { events, input } = this.game.scene;
    const list = (places: Record<string, Listeners>) =>
      Object.entries(places).flatMap(([name, place]) => place.awaited.map(event => `${name} ${event}`));
    return {
      page: list({ window, document, shell, game, canvas, library: this.game.events }),
      scene: list({ events, input }),
    };
  }

  /** Leaves the game. Returns the listeners and timers that it has left behind on the page. */
  leave(): string[] {
    this.scene.leave();
    this.page.window.off('island:reward', this.showReward);
    this.clock.pass(LAST_WORDS_MS);
    return [...this.listening.page, ...Array(this.clock.planned).fill('a timer')];
  }

  /** Leaves the game, and restores all that it has replaced. */
  close(): void {
    try {
      this.scene.leave();
    } finally {
      this.giveBack();
    }
  }
}
