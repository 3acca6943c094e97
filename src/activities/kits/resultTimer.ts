import { clamp01 } from '../../world/kit/easing';

/** Times an animation, in milliseconds of the page's clock. */
export class ResultTimer {
  startedAt = 0;
  pausedAt?: number;
  duration = 0;
  active = false;

  start(now: number, duration: number): void {
    this.startedAt = now;
    this.duration = duration;
    this.pausedAt = undefined;
    this.active = true;
  }

  pause(now: number): void {
    if (this.active) this.pausedAt ??= now;
  }

  resume(now: number): void {
    if (this.pausedAt === undefined) return;
    this.startedAt += now - this.pausedAt;
    this.pausedAt = undefined;
  }

  progress(now: number): number {
    if (this.duration === 0) return 0;
    return clamp01(((this.pausedAt ?? now) - this.startedAt) / this.duration);
  }

  finish(): void {
    this.active = false;
    this.pausedAt = undefined;
  }
}
