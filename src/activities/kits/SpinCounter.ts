/** Counts the turns of a finger round a centre; clockwise is positive. */
export class SpinCounter {
  /** Radians turned in all. */
  angle = 0;
  /** Steps counted in all, either way. */
  fired = 0;
  private last?: number;
  private base = 0;

  /** `step` is the angle that counts; inside the `dead` radius a finger has no direction. */
  constructor(
    readonly cx: number,
    readonly cy: number,
    readonly step = Math.PI,
    readonly dead = 12,
  ) {}

  /** The turn since the last counted step. */
  get residual(): number {
    return this.angle - this.base;
  }

  get turning(): boolean {
    return Math.abs(this.angle) > 0.5;
  }

  /** The steps completed by this sample, with their sign. */
  sample(x: number, y: number): number {
    const dx = x - this.cx;
    const dy = y - this.cy;
    if (Math.hypot(dx, dy) < this.dead) {
      this.last = undefined;
      return 0;
    }
    const direction = Math.atan2(dy, dx);
    if (this.last !== undefined) {
      let turn = direction - this.last;
      if (turn > Math.PI) turn -= 2 * Math.PI;
      if (turn < -Math.PI) turn += 2 * Math.PI;
      this.angle += turn;
    }
    this.last = direction;

    const enough = this.step - 1e-9;
    let count = 0;
    while (this.residual >= enough) {
      this.base += this.step;
      count++;
    }
    while (this.residual <= -enough) {
      this.base -= this.step;
      count--;
    }
    this.fired += Math.abs(count);
    return count;
  }

  /** At release: a short but clear turn counts as one step its way. */
  finish(): number {
    return this.fired === 0 && Math.abs(this.angle) >= this.step / 2 ? Math.sign(this.angle) : 0;
  }
}
