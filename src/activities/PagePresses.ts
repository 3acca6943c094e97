// Records, only for tests and inspection, which finger plays a game and which touches the browser has cancelled.

import type { BaseActivity } from './BaseActivity';

const KEPT = 8;

interface Cancellation {
  /** The browser's `pointerId`. */
  pointer: number;
  /** Whether it was the finger that played. */
  owner: boolean;
  /** Whether another finger plays on. */
  holding: boolean;
}

export class PagePresses {
  /** The latest few. */
  readonly cancellations: Cancellation[] = [];
  private last: number | null = null;

  /** Listens until the scene's cleanup. */
  constructor(private readonly scene: BaseActivity) {
    const { canvas } = scene.game;
    const listeners = new AbortController();
    const options = { capture: true, signal: listeners.signal };
    const down = ({ pointerId }: PointerEvent) => {
      if (!scene.touchables?.current) this.last = pointerId;
    };
    const cancelled = ({ pointerId: pointer }: PointerEvent) => {
      const owner = pointer === this.owner;
      this.cancellations.push({ pointer, owner, holding: this.owner !== null && !owner });
      this.cancellations.splice(0, this.cancellations.length - KEPT);
    };
    canvas.addEventListener('pointerdown', down, options);
    canvas.addEventListener('pointercancel', cancelled, options);
    scene.onCleanup(() => listeners.abort());
  }

  /** The `pointerId` of the finger that plays. */
  get owner(): number | null {
    return this.scene.touchables?.current ? this.last : null;
  }
}
