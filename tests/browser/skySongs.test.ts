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
  await carry('kite', 'ring');
  await becomes({ ring: 1 });
  await tap('undo');
  await becomes({ flying: false, lift: 0, tail: 2, ring: 1, mistakes: 0 });
});

it('plays the organ past early blowing, a reset, a turned tablet and a valve that closes again', async () => {
  app = await openToPlay('g-cloud-orchestra', { width: 640, height: 480 });
  const { tap, turn, becomes } = playing('g-cloud-orchestra');
  await tap('bell-2');
  await tap('blow');
  await tap('pipe-1');
  await becomes({ turns: [0, 1, 0], played: false });
  await tap('undo');
  await becomes({ turns: [0, 0, 0] });
  await turnTablet(app, 360, 640);

  for (const pipe of [0, 1, 1, 2, 2, 2]) await tap(`pipe-${pipe}`);
  // A whole turn opens it, and does not close it again.
  await turn('valve-0');
  for (const valve of [1, 2, 2]) await tap(`valve-${valve}`);
  await tap('blow');
  await becomes({ turns: [1, 2, 3], valves: [true, true, false], played: false, mistakes: 0 });
  await tap('valve-2');
  await tap('blow');
  await becomes({ played: true, earned: 1 });
  await tap('valve-2');
  await becomes({ played: false, earned: 1 });
});

it("seats the singing friends past wrong seats and a call, and sings a song of the child's own", async () => {
  app = await openToPlay('g-cotton-carousel', { width: 640, height: 480 });
  const { tap, carry, turn, becomes } = playing('g-cotton-carousel');
  // The pipe falls silent in the middle of its song, and can be asked again.
  await tap('listen');
  await app.hide(true);
  await becomes({ listening: false, suspended: true });
  await app.hide(false);
  await becomes({ suspended: false });

  await carry('note-1', 'seat-0');
  await becomes({ notes: [], mistakes: 1 });
  await carry('note-0', 'seat-0');
  await carry('note-2', 'seat-2');
  await tap('carousel');
  await becomes({ notes: [0], mistakes: 2, spinning: false });

  await tap('mode');
  await becomes({ free: true, notes: [] });
  await turnTablet(app, 360, 640);
  for (const seat of [0, 1, 2, 3]) {
    await tap('note-2');
    await tap(`seat-${seat}`);
  }
  await becomes({ notes: [2, 2, 2, 2] });
  await turn('carousel');
  await becomes({ spinning: true, earned: 1 });
});
