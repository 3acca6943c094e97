// The time of a game, in milliseconds: it stands still while nobody can play, and tells when that begins.

import type { BaseActivity } from '../BaseActivity';
import { AvailabilityTracker, watchInterruptions } from './interruptions';
import { ActionClock } from './playClock';

export class PlayTime {
  private readonly clock = new ActionClock();
  private readonly attention = new AvailabilityTracker();
  private listeners: (() => void)[] = [];

  get now(): number {
    return this.clock.now(performance.now());
  }

  get paused(): boolean {
    return this.attention.unavailable;
  }

  /** Until the scene's cleanup. */
  onPause(listener: () => void): void {
    this.listeners.push(listener);
  }

  /** Begins anew with each life of the scene; the time itself goes on. */
  watch(scene: BaseActivity): void {
    this.listeners = [];
    const follow = (available: boolean) => {
      const now = performance.now();
      if (available) return this.clock.resume(now);
      this.clock.pause(now);
      for (const listener of this.listeners) listener();
    };
    watchInterruptions(scene, follow, this.attention);
  }
}
