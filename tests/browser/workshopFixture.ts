// A child at the bench of one of the makers' games: knows its controls by their short names, such as "tool-0", waits
// until the workshop listens, and expects what will be rather than what is right after a press.

import type { MakerKind } from '../../src/islands/packs/makers/kinds';
import type { MakerActivity } from '../../src/islands/packs/makers/MakerActivity';
import { childsHand } from './childsHand';
import type { AppOptions } from './harness';

export type WorkshopState = ReturnType<MakerActivity['getState']>;

const WHEEL_RADIUS = 24;
const WHEEL_STEPS = 12;

interface Stroke {
  /** False leaves the finger on the glass. */
  lift?: boolean;
}

const { open, state, control, expectState, ...hand } = childsHand<WorkshopState>();

export async function openWorkshop(kind: MakerKind, options: AppOptions) {
  const app = await open(`g-${kind}`, options);
  const ready = () => app.waitForState<WorkshopState>(({ listens }) => listens);

  return {
    app,
    control,
    state,
    expectState,

    async tap(...names: string[]): Promise<void> {
      for (const name of names) {
        await ready();
        await hand.tap(name);
      }
    },

    async carry(from: string, to: string, stroke: Stroke = {}): Promise<void> {
      await ready();
      await hand.carry(from, to, stroke);
    },

    /** Pushed up or pulled down, by so many pixels. */
    async push(name: string, down: number): Promise<void> {
      await ready();
      const { x, y } = await control(name);
      const way = [
        { x, y },
        { x, y: y + down },
      ];
      await app.hand.drag(way, { steps: 2 });
    },

    /** A finger that goes round a wheel from its top, clockwise by so many radians. */
    async wind(name: string, angle: number, stroke: Stroke = {}): Promise<void> {
      await ready();
      const { x, y } = await control(name);
      const way = Array.from({ length: WHEEL_STEPS + 1 }, (_, i) => {
        const at = (angle * i) / WHEEL_STEPS - Math.PI / 2;
        return { x: x + WHEEL_RADIUS * Math.cos(at), y: y + WHEEL_RADIUS * Math.sin(at) };
      });
      await app.hand.drag(way, { steps: 1, ...stroke });
    },
  };
}
