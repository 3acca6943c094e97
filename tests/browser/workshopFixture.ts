// A child at the bench of one of the makers' games: knows its controls by their short names, such as "tool-0", waits
// until the workshop listens, and expects what will be rather than what is right after a press.

import { expect, onTestFinished } from 'vitest';
import type { MakerActivity } from '../../src/islands/packs/makers/MakerActivity';
import type { MakerKind } from '../../src/islands/packs/makers/rules';
import type { AppOptions } from './harness';
import { openToPlay } from './helpPlayer';

export type WorkshopState = ReturnType<MakerActivity['getState']>;

const PATIENCE = { timeout: 10_000 };
const WHEEL_RADIUS = 24;
const WHEEL_STEPS = 12;

interface Stroke {
  /** False leaves the finger on the glass. */
  lift?: boolean;
}

/** The page is closed when the test ends. */
export async function openWorkshop(kind: MakerKind, options: AppOptions) {
  const app = await openToPlay(`g-${kind}`, options);
  onTestFinished(() => app.close());

  const control = (name: string) => app.control(`g-${kind}-${name}`);
  const ready = () => app.waitForState<WorkshopState>(({ ready }) => ready);

  return {
    app,
    control,
    state: () => app.state<WorkshopState>(),
    expectState: (wanted: Partial<WorkshopState>) =>
      expect.poll(() => app.state<WorkshopState>(), PATIENCE).toMatchObject(wanted),

    async tap(...names: string[]): Promise<void> {
      for (const name of names) {
        await ready();
        await app.hand.tap(await control(name));
      }
    },

    async carry(from: string, to: string, stroke: Stroke = {}): Promise<void> {
      await ready();
      await app.hand.drag([await control(from), await control(to)], { steps: 2, ...stroke });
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
