// The time of a game, in milliseconds: it stands still while nobody can play, and tells when that begins. Whatever
// flies, waits or travels in a game goes by it. Some games play on while another window has the focus, as long as they are
// seen: only what the finger holds is let go.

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

  /** What it stands still for. */
  get causes() {
    const { blurred, hidden, lostContexts } = this.attention;
    return { foreground: blurred.length === 0, blurredSources: blurred, hidden, lostContexts };
  }

  /** Also when only the focus is lost. Until the scene's cleanup. */
  onPause(listener: () => void): void {
    this.listeners.push(listener);
  }

  /** Begins anew with each life of the scene; the time itself goes on. */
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
