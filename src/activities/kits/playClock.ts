// Time that stands still while nobody can play, in milliseconds.

import { clamp01 } from '../../world/kit/easing';

/** Action time: the wall clock without the pauses. */
export class ActionClock {
  private pausedAt?: number;
  private excluded = 0;

  now(wall: number): number {
    return (this.pausedAt ?? wall) - this.excluded;
  }

  pause(wall: number): void {
    this.pausedAt ??= wall;
  }

  resume(wall: number): void {
    if (this.pausedAt === undefined) return;
    this.excluded += wall - this.pausedAt;
    this.pausedAt = undefined;
  }
}

export function travelProgress(start: number, now: number, duration = 450): number {
  return clamp01((now - start) / duration);
}
