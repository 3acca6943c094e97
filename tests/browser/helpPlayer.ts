// Plays a game with real input, doing only what the help shows, until the sticker is won. A clumsy child also misses a
// little, slides before lifting, drops things half-way and rests a finger on the glass.

import type { BaseActivity } from '../../src/activities/BaseActivity';
import type { HelpGesture } from '../../src/core/gameHelp';
import { seededRandom } from '../../src/world/kit/random';
import { HOLD_MS, rubbing, turning } from '../helpGestures';
import type { Point } from './hand';
import { type App, type AppOptions, openApp } from './harness';

interface Move {
  from: Point;
  to?: Point;
  gesture: HelpGesture;
}

/** A whole game may take this long. */
const MOST_MS = 150_000;
/** The most that a frame may draw. */
const MOST_CALLS = 200;
const MOST_TRIANGLES = 250_000;
/** How far a clumsy child misses, and slides in a tap, in pixels. */
const MISS = 12;
const SLIDE = 8;
const RUBS = 5;
const PAUSE_MS = 50;

/** Opens the game as on a tablet without the map, on the grid of games. */
export async function openTablet(options: AppOptions = {}): Promise<App> {
  const app = await openApp({ touch: true, map: false, ...options });
  await app.start();
  return app;
}

export async function openToPlay(id: string, options: AppOptions): Promise<App> {
  const app = await openTablet(options);
  await app.open(id);
  return app;
}

export async function turnTablet(app: App, width: number, height: number): Promise<void> {
  await app.page.setViewportSize({ width, height });
  await app.page.waitForFunction(() => {
    const scene = __island.game()?.scene.getScenes(true)[0] as unknown as BaseActivity | undefined;
    return scene?.W === innerWidth;
  });
  await app.settle();
}

interface HelpedPlay {
  clumsy?: boolean;
  /** Stops after this many moves. */
  moves?: number;
  /** Plays on, past the reward, until this holds for the scene's state. It runs in the page. */
  until?: (state: never) => boolean;
}

/** Does what the help shows, until the activity's sticker is won or one of the options ends the play. */
export async function playByHelp(
  app: App,
  id: string,
  { clumsy = false, moves = Number.POSITIVE_INFINITY, until }: HelpedPlay = {},
): Promise<void> {
  const random = seededRandom(7);
  const off = () => (clumsy ? (random() * 2 - 1) * MISS * Math.SQRT1_2 : 0);
  const near = ({ x, y }: Point) => ({ x: x + off(), y: y + off() });
  const started = Date.now();
  for (let made = 0; made < moves; ) {
    const { done, rewarded, move, frame } = await lookAtGame(app, id, until);
    expectWithinBudget(id, frame);
    if (done) return;
    if (Date.now() - started > MOST_MS) {
      const state = JSON.stringify(await app.state());
      const said = app.output.join('\n') || 'nothing';
      throw new Error(
        `${id} is not done after ${made} moves. The page said: ${said}. Its state: ${state.slice(0, 1500)}`,
      );
    }
    if (rewarded) await app.keepPlaying();
    if (!move || rewarded) {
      await app.page.waitForTimeout(PAUSE_MS);
      continue;
    }
    made++;
    const resting = clumsy && made % 5 === 0;
    if (resting) await app.hand.down(await emptySpot(app), 1);
    const from = near(move.from);
    const to = move.to && near(move.to);
    const dropped = clumsy && made % 8 === 0 && to;
    if (dropped) {
      await app.hand.drag([from, { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }], { steps: 3 });
    } else {
      await perform(app, move.gesture, from, to, clumsy);
    }
    if (resting) await app.hand.up(1);
    await app.page.waitForTimeout(PAUSE_MS);
  }
}

/** Fails if a frame of the running activity would be too much for a cheap tablet. */
export async function checkBudget(app: App, id: string): Promise<void> {
  await app.hand.frames(2);
  expectWithinBudget(id, (await lookAtGame(app, id)).frame);
}

interface FrameCost {
  calls: number;
  triangles: number;
}

function expectWithinBudget(id: string, { calls, triangles }: FrameCost): void {
  if (calls <= MOST_CALLS && triangles <= MOST_TRIANGLES) return;
  throw new Error(`A frame of ${id} takes ${calls} draw calls and ${triangles} triangles`);
}

interface Look {
  done: boolean;
  /** Whether the reward dialog is open. */
  rewarded: boolean;
  move: Move | null;
  frame: FrameCost;
}

/** Reads all in one call, so that the move can't come from a game that has been won since. */
function lookAtGame(app: App, id: string, until?: (state: never) => boolean): Promise<Look> {
  return app.page.evaluate(
    ([activity, condition]) => {
      const game = __island.game();
      const scene = game?.scene.getScenes(true)[0];
      const { calls = 0, triangles = 0 } = scene?.stage?.renderer.info.render ?? {};
      // The sticker is stored before the last show, and granted after it.
      const { completed } = (scene ?? {}) as { completed?: boolean };
      const { stickers } = JSON.parse(localStorage.getItem('quillmere-v1') ?? '{}');
      const look: Look = {
        done: condition
          ? Boolean(scene && new Function('state', `return (${condition})(state)`)(scene.getState()))
          : Boolean(completed && stickers?.includes(activity)),
        rewarded: Boolean(document.querySelector('.reward-modal')),
        move: null,
        frame: { calls, triangles },
      };
      const move = look.done ? null : scene?.helpMove?.();
      if (!game || !scene || !move) return look;
      const box = game.canvas.getBoundingClientRect();
      const [from, to] = [move.from, move.to].map(reference => {
        const place =
          typeof reference === 'string'
            ? scene.helpTargets?.().find(control => control.name === reference)
            : reference;
        return place && { x: box.left + place.x, y: box.top + place.y };
      });
      if (from && (to || !move.to)) {
        look.move = { from, to, gesture: move.gesture ?? (to ? 'drag' : 'tap') };
      }
      return look;
    },
    [id, until && String(until)],
  );
}

async function perform(app: App, gesture: HelpGesture, from: Point, to: Point | undefined, clumsy: boolean) {
  const { hand } = app;
  if (gesture === 'turn') return hand.drag([from, ...turning(from)], { steps: 1 });
  if (gesture === 'scrub') {
    return hand.drag([from, ...(to ? [to] : []), ...rubbing(to ?? from, RUBS)], { steps: 2 });
  }
  if (gesture === 'hold') {
    await hand.down(from);
    await app.page.waitForTimeout(HOLD_MS);
    return hand.up();
  }
  if (to) return hand.drag([from, to], { steps: 4 });
  if (clumsy) return hand.drag([from, { x: from.x + SLIDE, y: from.y }], { steps: 2 });
  return hand.tap(from);
}

/** The point of the game that is farthest from all controls and buttons. */
async function emptySpot(app: App): Promise<Point> {
  const buttons = await app.page.$$eval('#activity-shell button', found =>
    found.map(button => {
      const { x, y, width, height } = button.getBoundingClientRect();
      return { x: x + width / 2, y: y + height / 2 };
    }),
  );
  const controls = [...(await app.controls()), ...buttons];
  const box = await app.page.locator('#game').boundingBox();
  if (!box) throw new Error('The play area is not shown');
  const distance = (spot: Point) => Math.min(...controls.map(c => Math.hypot(c.x - spot.x, c.y - spot.y)));
  const spots = Array.from({ length: 48 }, (_, index) => ({
    x: box.x + (box.width * ((index % 8) + 0.5)) / 8,
    y: box.y + (box.height * (Math.floor(index / 8) + 0.5)) / 6,
  }));
  return spots.reduce((best, spot) => (distance(spot) > distance(best) ? spot : best));
}
