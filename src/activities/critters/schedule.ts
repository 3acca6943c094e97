// When the next animal comes and which one (the kinds take turns from a random start), how long each part of its visit
// lasts, and the notes of its answer to a tap.

import type { CritterKind } from './models';

type Range = readonly [number, number];

export interface CritterTiming {
  /** Seconds to the first visit, and between visits. */
  first: Range;
  gap: Range;
}

export const CRITTER_TIMING: CritterTiming = { first: [9, 18], gap: [20, 45] };
export const FAST_CRITTER_TIMING: CritterTiming = { first: [1.5, 1.5], gap: [4, 4] };

export type Note = [delay: number, frequency: number, seconds: number, wave?: OscillatorType];

interface KindTimes {
  /** Phase lengths in seconds; a reaction is shorter with calm motion. */
  arrive?: number;
  stay?: number;
  leave?: number;
  react: number;
  calmReact: number;
  notes: Note[];
}

export const VISIT_TIMES: Record<CritterKind, KindTimes> = {
  frog: {
    arrive: 1.4,
    stay: 8,
    leave: 0.8,
    react: 1.55,
    calmReact: 0.7,
    notes: [
      [0, 220, 0.09, 'square'],
      [0.13, 170, 0.13, 'square'],
      [0.42, 240, 0.08, 'square'],
    ],
  },
  hedgehog: {
    react: 2.6,
    calmReact: 0.9,
    notes: [
      [0, 520, 0.08, 'triangle'],
      [0.09, 780, 0.12, 'triangle'],
    ],
  },
  ladybird: {
    arrive: 1.8,
    stay: 9,
    leave: 1.5,
    react: 3.1,
    calmReact: 0.6,
    notes: [
      ...[0, 1, 2, 3, 4].map((k): Note => [0.07 * k, 300 + 20 * k, 0.07, 'sawtooth']),
      [0.4, 880, 0.08],
    ],
  },
  dolphin: {
    react: 2.6,
    calmReact: 0.7,
    notes: [
      [0, 1320, 0.07],
      [0.09, 1660, 0.07],
      [0.18, 1980, 0.09],
      [0.34, 1760, 0.06],
    ],
  },
  owl: {
    arrive: 2.2,
    stay: 10,
    leave: 2,
    react: 3.4,
    calmReact: 0.9,
    notes: [
      [0.25, 392, 0.32],
      [0.75, 330, 0.5],
    ],
  },
};

export const LEAP_REACT_SECONDS = 1.7;
export const LEAP_SECONDS = 2.4;
export const CALM_STAY = { hedgehog: 9, dolphin: 7 };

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
