// The page's own account of a game's fingers, for outside inspection alone: which one plays, and which were taken away.

import type { BaseActivity } from './BaseActivity';

const KEPT = 8;

interface Cancellation {
  /** The page's own number of the finger. */
  pointer: number;
  /** It was the one that played. */
  owner: boolean;
  /** One plays on all the same. */
  holding: boolean;
}

export class PagePresses {
  /** The latest ones. */
  readonly cancellations: Cancellation[] = [];
  private last: number | null = null;

  /** Until the scene's cleanup. */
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

  /** The finger that plays. */
  get owner(): number | null {
    return this.scene.touchables?.current ? this.last : null;
  }
}
