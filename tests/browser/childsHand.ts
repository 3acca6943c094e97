// A child's hand on the game that a test opens: it knows the controls by their short names, such as "card-2", and
// expects what will be rather than what is right after a press.

import { afterAll, expect, onTestFinished } from 'vitest';
import { PAT } from '../../src/core/Pats';
import type { Point } from './hand';
import { type App, type AppOptions, closeAll } from './harness';
import { openToPlay } from './helpPlayer';

const PATIENCE = { timeout: 20_000 };
const MOST_LOOKS = 12;

/** One for a test file. */
export function childsHand<State extends object = object>() {
  let app: App;
  let game = '';
  afterAll(closeAll);
  const state = () => app.state<State>();
  /** Where it has come to rest: what was let go glides home first. What sways is not waited for. */
  const control = async (name: string): Promise<Point> => {
    let place: Point = await app.control(`${game}-${name}`);
    for (let look = 0; look < MOST_LOOKS; look++) {
      await app.hand.frames(2);
      const now = await app.control(`${game}-${name}`);
      const moved = Math.hypot(now.x - place.x, now.y - place.y);
      place = now;
      if (moved < 0.5) break;
    }
    return place;
  };

  return {
    /** The page is closed when the test ends. */
    async open(id: string, options: AppOptions): Promise<App> {
      const opened = await openToPlay(id, options);
      onTestFinished(() => opened.close());
      game = id;
      app = opened;
      return opened;
    },
    state,
    control,
    expectState: (wanted: object) => expect.poll(state, PATIENCE).toMatchObject(wanted),
    /** What a screen reader tells about the game: these words and no others, or what a pattern finds. */
    says(text: string | RegExp): Promise<void> {
      const told = expect.poll(() => app.page.textContent('#game > p.visually-hidden'), PATIENCE);
      return typeof text === 'string' ? told.toBe(text) : told.toMatch(text);
    },

    /** Each is a tap of its own: at once, at the same place, it would be a pat. */
    async tap(...names: string[]): Promise<void> {
      for (const name of names) {
        const place = await control(name);
        await app.pass(PAT.ms);
        await app.hand.tap(place);
      }
    },

    async carry(from: string, to: string, { lift = true } = {}): Promise<void> {
      await app.hand.drag([await control(from), await control(to)], { steps: 3, lift });
    },
  };
}
