// Draws as finely as the device keeps up with: coarser after a slow spell, finer again after several fast ones.

const MOST = 2;
const LEAST = 1.5;
const WINDOW_MS = 1800;
const GAP_MS = 1000;
const FAST = { rate: 55, windows: 4, step: 0.1 };
const SLOW = { rate: 40, step: 0.2 };

export class PixelRatio {
  value = Math.min(window.devicePixelRatio || 1, MOST);
  private sampleStart = 0;
  private sampleFrames = 0;
  private fastSamples = 0;
  private lastFrame = 0;

  /** Starts measuring anew: a pause would look like slow frames. */
  pause(): void {
    this.sampleStart = this.lastFrame = 0;
  }

  /** Counts a frame. Returns whether the ratio has changed. */
  count(now: number): boolean {
    const continues = this.lastFrame > 0 && now - this.lastFrame < GAP_MS;
    this.lastFrame = now;
    if (!continues) return false;
    if (!this.sampleStart) {
      this.sampleStart = now;
      this.sampleFrames = 0;
    }
    this.sampleFrames++;
    const length = now - this.sampleStart;
    if (length <= WINDOW_MS) return false;
    this.sampleStart = 0;
    return this.adapt((this.sampleFrames * 1000) / length);
  }

  private adapt(rate: number): boolean {
    const device = window.devicePixelRatio || 1;
    const [least, most] = [Math.min(device, LEAST), Math.min(device, MOST)];
    const before = this.value;
    this.fastSamples = rate > FAST.rate ? this.fastSamples + 1 : 0;
    if (rate < SLOW.rate && before > least) {
      this.value = Math.max(least, before - SLOW.step);
    } else if (this.fastSamples >= FAST.windows && before < most) {
      this.value = Math.min(most, before + FAST.step);
      this.fastSamples = 0;
    }
    return this.value !== before;
  }
}
