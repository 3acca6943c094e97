// Plays a game move by move, for tests that name each move. Controls go by their short names, such as "card-2", and
// each expectation waits until it holds, since nothing can be read right after a press.

import { afterAll, expect, onTestFinished } from 'vitest';
import { PAT } from '../../src/core/Pats';
import type { Point } from './hand';
import { type App, type AppOptions, closeAll } from './harness';
import { openToPlay } from './helpPlayer';

const PATIENCE = { timeout: 20_000 };
const MOST_LOOKS = 12;

/** Call it once in a test file. */
export function childsHand<State extends object = object>() {
  let app: App;
  let game = '';
  afterAll(closeAll);
  const state = () => app.state<State>();
  /**
   * Waits until a control has come to rest, such as one that glides home, and returns its place. Swaying doesn't count.
   */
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
    /** Waits until the status line, which screen readers read out, is this text or matches this pattern. */
    says(text: string | RegExp): Promise<void> {
      const told = expect.poll(() => app.page.textContent('#game > p.visually-hidden'), PATIENCE);
      return typeof text === 'string' ? told.toBe(text) : told.toMatch(text);
    },

    /**
     * Taps the controls one after the other. It waits between taps, since two at once in the same place would be a pat.
     */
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
