// When the next animal comes, and which one: the kinds take turns from a random start.

import type { CritterKind } from './models';

type Range = readonly [number, number];

export interface CritterTiming {
  /** Seconds to the first visit, and between visits. */
  first: Range;
  gap: Range;
}

export const CRITTER_TIMING: CritterTiming = { first: [9, 18], gap: [20, 45] };
export const FAST_CRITTER_TIMING: CritterTiming = { first: [1.5, 1.5], gap: [4, 4] };

/** One long frame brings a visit no nearer than this. */
const LONGEST_STEP = 0.25;
const BELOW_ONE = 0.999999;

export function pickInRange([low, high]: Range, random: number): number {
  return low + (high - low) * Math.min(BELOW_ONE, Math.max(0, random));
}

export class CritterSchedule {
  private wait: number;
  private last: CritterKind | undefined;
  private index = 0;

  constructor(
    private kinds: readonly CritterKind[],
    private random: () => number = Math.random,
    private timing: CritterTiming = CRITTER_TIMING,
  ) {
    this.wait = pickInRange(timing.first, random());
  }

  get remaining(): number {
    return this.wait;
  }

  /** The kind that is due now, if any. */
  tick(dt: number, paused: boolean): CritterKind | null {
    if (paused || this.kinds.length === 0 || !(dt > 0)) return null;
    this.wait -= Math.min(dt, LONGEST_STEP);
    if (this.wait > 0) return null;
    this.index = this.last
      ? (this.index + 1) % this.kinds.length
      : Math.floor(pickInRange([0, this.kinds.length], this.random()));
    this.last = this.kinds[this.index];
    this.wait = Number.POSITIVE_INFINITY;
    return this.last;
  }

  finished(): void {
    this.wait = pickInRange(this.timing.gap, this.random());
  }

  retry(seconds = 3): void {
    this.wait = seconds;
  }
}
