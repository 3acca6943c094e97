// A game's clock, in ms: it stands still while nobody can play, and tells its listeners when that begins. Everything
// that flies, waits or travels in a game goes by it. With `needsFocus: false` a game goes on while another window has
// the focus, as long as it can be seen; the child then only lets go of what the finger holds.

import type { BaseActivity } from '../BaseActivity';
import { ActionClock } from './ActionClock';
import { AvailabilityTracker, watchInterruptions } from './interruptions';

export class PlayTime {
  private readonly needsFocus: boolean;
  private readonly attention: AvailabilityTracker;
  private readonly actionClock = new ActionClock();
  private listeners: (() => void)[] = [];

  constructor({ needsFocus = true } = {}) {
    this.needsFocus = needsFocus;
    this.attention = new AvailabilityTracker(needsFocus);
  }

  get now(): number {
    return this.actionClock.now(performance.now());
  }

  get paused(): boolean {
    return this.attention.unavailable;
  }

  /** Why the clock is stopped. */
  get causes() {
    const { blurred, hidden, lostContexts } = this.attention;
    return { foreground: blurred.length === 0, blurredSources: blurred, hidden, lostContexts };
  }

  /**
   * Calls the listener when the clock stops, and also when only the focus is lost. Forgotten when the scene restarts.
   */
  onPause(listener: () => void): void {
    this.listeners.push(listener);
  }

  /** Called whenever the scene starts: forgets the old listeners. The time itself goes on. */
  watch(scene: BaseActivity): void {
    this.listeners = [];
    const interrupt = () => {
      for (const listener of this.listeners) listener();
    };
    const follow = (available: boolean) => {
      if (available) return this.actionClock.resume(performance.now());
      this.actionClock.pause(performance.now());
      interrupt();
    };
    watchInterruptions(scene, follow, this.attention);
    if (this.needsFocus) return;
    window.addEventListener('blur', interrupt);
    scene.onCleanup(() => window.removeEventListener('blur', interrupt));
  }
}
