// The time of a game, in milliseconds: it stands still while nobody can play, and tells when that begins. Whatever
// flies, waits or travels in a game goes by it.

import type { BaseActivity } from '../BaseActivity';
import { ActionClock } from './ActionClock';
import { AvailabilityTracker, watchInterruptions } from './interruptions';

export class PlayTime {
  private readonly attention = new AvailabilityTracker();
  private readonly actionClock = new ActionClock();
  private listeners: (() => void)[] = [];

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

  /** Until the scene's cleanup. */
  onPause(listener: () => void): void {
    this.listeners.push(listener);
  }

  /** Begins anew with each life of the scene; the time itself goes on. */
  watch(scene: BaseActivity): void {
    this.listeners = [];
    const follow = (available: boolean) => {
      if (available) return this.actionClock.resume(performance.now());
      this.actionClock.pause(performance.now());
      for (const listener of this.listeners) listener();
    };
    watchInterruptions(scene, follow, this.attention);
  }
}
