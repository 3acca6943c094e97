// A child's finger on one of the sky games: knows its pieces by their short names, such as "roof-0", and expects what
// will be rather than what is right after a press.

import { expect, onTestFinished } from 'vitest';
import type { Point } from './hand';
import type { AppOptions } from './harness';
import { openToPlay } from './helpPlayer';

const PATIENCE = { timeout: 10_000 };
const WHEEL_RADIUS = 30;

/** The page is closed when the test ends. */
export async function openSkyGame<State extends object>(
  id: string,
  options: AppOptions = { width: 640, height: 480 },
) {
  const app = await openToPlay(id, options);
  onTestFinished(() => app.close());
  const at = (piece: string) => app.control(`${id}-${piece}`);
  const becomes = (state: Partial<State>) =>
    expect.poll(() => app.state<State>(), PATIENCE).toMatchObject(state);

  return {
    app,
    at,
    becomes,
    /** As `becomes`, and nothing is on its way any more. */
    settles: (state: Partial<State>) => becomes({ busy: false, ...state }),
    tap: async (piece: string) => app.hand.tap(await at(piece)),
    carry: async (piece: string, to: string) => app.hand.drag([await at(piece), await at(to)], { steps: 4 }),
    /** Round once, as a wheel is turned. */
    async turn(piece: string): Promise<void> {
      const { x, y } = await at(piece);
      const round = (part: number): Point => {
        const angle = 2 * Math.PI * part;
        return { x: x + WHEEL_RADIUS * Math.cos(angle), y: y + WHEEL_RADIUS * Math.sin(angle) };
      };
      await app.hand.drag([0, 0.2, 0.4, 0.6, 0.8, 1].map(round), { steps: 3 });
    },
  };
}
