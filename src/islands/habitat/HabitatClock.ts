/** The time of a habitat game: it stands still while nobody can play, and never jumps over a pause. */
export class HabitatClock {
  /** In ms of the page's clock. */
  private last?: number;
  paused = false;

  suspend(): void {
    this.paused = true;
    this.last = undefined;
  }

  resume(): void {
    this.paused = false;
    this.last = undefined;
  }

  /** The seconds since the last step. */
  step(now: number): number {
    const seconds = this.last === undefined || this.paused ? 0 : Math.max(0, (now - this.last) / 1000);
    this.last = now;
    return seconds;
  }
}
