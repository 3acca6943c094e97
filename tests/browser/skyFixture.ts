// A child's finger on one of the sky games: knows its pieces by their short names, such as "roof-0", and expects what
// will be rather than what is right after a press.

import { childsHand } from './childsHand';
import type { Point } from './hand';
import type { AppOptions } from './harness';

const WHEEL_RADIUS = 30;

const { open, control, expectState, tap, carry } = childsHand();

export async function openSkyGame<State extends object>(
  id: string,
  options: AppOptions = { width: 640, height: 480 },
) {
  const app = await open(id, options);
  const becomes = (state: Partial<State>) => expectState(state);

  return {
    app,
    at: control,
    becomes,
    /** As `becomes`, and nothing is on its way any more. */
    settles: (state: Partial<State>) => becomes({ busy: false, ...state }),
    tap,
    carry,
    /** Round once, as a wheel is turned. */
    async turn(piece: string): Promise<void> {
      const { x, y } = await control(piece);
      const round = (part: number): Point => {
        const angle = 2 * Math.PI * part;
        return { x: x + WHEEL_RADIUS * Math.cos(angle), y: y + WHEEL_RADIUS * Math.sin(angle) };
      };
      await app.hand.drag([0, 0.2, 0.4, 0.6, 0.8, 1].map(round), { steps: 3 });
    },
  };
}
