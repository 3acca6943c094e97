// When a visitor of the orchard or the sky comes, and how long it stays.

type Range = readonly [number, number];

/** Seconds. */
export const AMBIENT_TIMING = {
  first: [9, 20],
  gap: [20, 45],
  /** Counted from the start of the arrival. */
  stay: [14, 20],
  /** After nobody found a free place. */
  retry: [4, 8],
} satisfies Record<string, Range>;

export class AmbientClock {
  wait: number;
  /** 0 while no leave is due. */
  stay = 0;
  present = false;

  constructor(readonly random: () => number) {
    this.wait = this.draw(AMBIENT_TIMING.first);
  }

  step(dt: number): 'arrive' | 'leave' | undefined {
    if (!this.present) {
      this.wait -= dt;
      return this.wait <= 0 ? 'arrive' : undefined;
    }
    if (this.stay <= 0) return undefined;
    this.stay = Math.max(0, this.stay - dt);
    return this.stay === 0 ? 'leave' : undefined;
  }

  arrived(): void {
    this.present = true;
    this.stay = this.draw(AMBIENT_TIMING.stay);
  }

  /** A tapped visitor ends its visit by itself. */
  engaged(): void {
    this.stay = 0;
  }

  gone(): void {
    this.present = false;
    this.stay = 0;
    this.wait = this.draw(AMBIENT_TIMING.gap);
  }

  retry(): void {
    this.wait = this.draw(AMBIENT_TIMING.retry);
  }

  private draw([low, high]: Range): number {
    return low + (high - low) * this.random();
  }
}
