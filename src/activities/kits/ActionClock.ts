// A clock that leaves out the pauses. Times are in milliseconds; "wall" is the page's own time.

import { clamp01 } from '../../world/kit/easing';

export class ActionClock {
  private pausedAt?: number;
  /** All the pauses together. */
  private excluded = 0;

  now(wall: number): number {
    return (this.pausedAt ?? wall) - this.excluded;
  }

  pause(wall: number): void {
    this.pausedAt ??= wall;
  }

  resume(wall: number): void {
    this.excluded += wall - (this.pausedAt ?? wall);
    this.pausedAt = undefined;
  }
}

/** How far something is that set out then and takes so long, from 0 to 1. */
export const travelProgress = (start: number, now: number, duration: number) =>
  clamp01((now - start) / duration);
