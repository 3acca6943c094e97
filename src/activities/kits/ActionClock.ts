// A clock that stands still in pauses. Times are in ms; `wall` is the page's own time.

import { clamp01 } from '../../world/kit/easing';

export class ActionClock {
  private pausedAt?: number;
  /** The length of all pauses that are over. */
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

/** How far along something is, from 0 to 1, that set out at `start` and takes `duration`. */
export const travelProgress = (start: number, now: number, duration: number) =>
  clamp01((now - start) / duration);
