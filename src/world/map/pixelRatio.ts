// Draws as finely as the device keeps up with: coarser after a slow spell, finer again after several fast ones.

const MOST = 2;
const LEAST = 1.5;
const WINDOW_MS = 1800;
const GAP_MS = 1000;
const FAST = { rate: 55, windows: 4, step: 0.1 };
const SLOW = { rate: 40, step: 0.2 };

export class PixelRatio {
  value = Math.min(window.devicePixelRatio || 1, MOST);
  private started = 0;
  private frames = 0;
  private fastWindows = 0;
  private last = 0;

  /** Forgets a window that a pause has cut. */
  pause(): void {
    this.started = this.last = 0;
  }

  /** Counts a frame; true when the ratio has changed. */
  count(now: number): boolean {
    const continues = this.last > 0 && now - this.last < GAP_MS;
    this.last = now;
    if (!continues) return false;
    if (!this.started) {
      this.started = now;
      this.frames = 0;
    }
    this.frames++;
    const length = now - this.started;
    if (length <= WINDOW_MS) return false;
    this.started = 0;
    return this.adapt((this.frames * 1000) / length);
  }

  private adapt(rate: number): boolean {
    const device = window.devicePixelRatio || 1;
    const [least, most] = [Math.min(device, LEAST), Math.min(device, MOST)];
    const before = this.value;
    this.fastWindows = rate > FAST.rate ? this.fastWindows + 1 : 0;
    if (rate < SLOW.rate && before > least) {
      this.value = Math.max(least, before - SLOW.step);
    } else if (this.fastWindows >= FAST.windows && before < most) {
      this.value = Math.min(most, before + FAST.step);
      this.fastWindows = 0;
    }
    return this.value !== before;
  }
}
