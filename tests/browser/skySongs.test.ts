// The kite meadow, the wind orchestra and the carousel past what the help never does.

import { afterAll, afterEach, expect, it } from 'vitest';
import type { Point } from './hand';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

/** A child's finger on the pieces of one game. */
function playing(game: string) {
  const at = (piece: string) => app.control(`${game}-${piece}`);
  return {
    tap: async (piece: string) => app.hand.tap(await at(piece)),
    carry: async (piece: string, to: string) => app.hand.drag([await at(piece), await at(to)], { steps: 4 }),
    /** Round once, as a wheel is turned. */
    turn: async (piece: string) => {
      const { x, y } = await at(piece);
      const round = (part: number): Point => {
        const angle = 2 * Math.PI * part;
        return { x: x + 30 * Math.cos(angle), y: y + 30 * Math.sin(angle) };
      };
      await app.hand.drag([0, 0.2, 0.4, 0.6, 0.8, 1].map(round), { steps: 3 });
    },
    becomes: (state: object) =>
      expect.poll(() => app.state<object>(), { timeout: 10_000 }).toMatchObject({ busy: false, ...state }),
  };
}

it('flies the kite past early moves, a quick spool, a turned tablet and a landing', async () => {
  app = await openToPlay('g-cloud-kites', { width: 640, height: 480 });
  const { tap, carry, turn, becomes } = playing('g-cloud-kites');
  await tap('kite');
  await tap('ring');
  await carry('tail', 'spool');
  await becomes({ tail: 0, lift: 0, flying: false, mistakes: 0 });

  // A tap chooses, another brings it.
  await tap('tail');
  await tap('kite');
  await becomes({ tail: 1 });
  // The kite goes to its new place meanwhile.
  await turn('spool');
  await becomes({ lift: 1 });
  await turnTablet(app, 360, 640);
  await carry('tail', 'kite');
  await tap('spool');
  await becomes({ tail: 2, lift: 2, flying: false });

  await tap('kite');
  await becomes({ flying: true, ring: 0 });
  await carry('kite', 'gust');
  await carry('kite', 'ring');
  await becomes({ ring: 1 });
  await tap('undo');
  await becomes({ flying: false, lift: 0, tail: 2, ring: 1, mistakes: 0 });
});
