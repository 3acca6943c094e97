// When a surprise visitor comes, how long each part of its visit lasts, and whose turn is next.

export type VisitorKind = 'crab' | 'puffer' | 'chameleon' | 'sloth' | 'mole';
export type VisitorPhase = 'away' | 'arrive' | 'stay' | 'react' | 'leave';

type Range = readonly [low: number, high: number];

/** Seconds. */
export const VISITOR_TIMING = {
  first: [14, 26] as Range,
  gap: [20, 45] as Range,
  stay: [10, 15] as Range,
  /** The least wait after no place was found. */
  retry: 5,
};
type VisitorTiming = typeof VISITOR_TIMING;

export const VISITOR_PHASE_SECONDS: Record<VisitorKind, Record<'arrive' | 'react' | 'leave', number>> = {
  crab: { arrive: 2.1, react: 1.5, leave: 1.9 },
  puffer: { arrive: 3.4, react: 2.2, leave: 2.6 },
  chameleon: { arrive: 2.4, react: 2.9, leave: 2.4 },
  sloth: { arrive: 3.6, react: 3.8, leave: 3.6 },
  mole: { arrive: 1.1, react: 2, leave: 0.7 },
};

/** A long frame may end several phases at once. */
const MOST_PHASES_A_STEP = 4;

export class VisitorSchedule {
  phase: VisitorPhase = 'away';
  /** Seconds in the phase. */
  t = 0;
  /** Whose turn it is. */
  kind: VisitorKind;
  /** It leaves because it was tapped. */
  startled = false;
  visits = 0;
  /** Seconds until the next visit is due. */
  wait: number;
  private stayFor = 0;
  private readonly order: readonly VisitorKind[];
  private index: number;

  constructor(
    kinds: readonly VisitorKind[],
    private readonly random: () => number = Math.random,
    private readonly timing: VisitorTiming = VISITOR_TIMING,
  ) {
    if (kinds.length === 0) throw new Error('A visitor schedule needs at least one kind');
    this.order = [...kinds];
    this.index = Math.floor(random() * kinds.length) % kinds.length;
    this.kind = this.order[this.index];
    this.wait = this.draw(timing.first);
  }

  get visible(): boolean {
    return this.phase !== 'away';
  }

  get remaining(): number {
    return this.visible ? 0 : Math.max(0, this.wait);
  }

  /** Seconds of the present phase. With reduced motion a visitor comes and goes at once. */
  duration(reduced = false): number {
    if (this.phase === 'away') return Number.POSITIVE_INFINITY;
    if (this.phase === 'stay') return this.stayFor;
    if (reduced && this.phase !== 'react') return 0;
    return VISITOR_PHASE_SECONDS[this.kind][this.phase];
  }

  step(dt: number, reduced = false): 'due' | 'gone' | undefined {
    const passed = Math.max(0, dt);
    if (!this.visible) {
      this.wait -= passed;
      return this.wait <= 0 ? 'due' : undefined;
    }
    this.t += passed;
    for (let i = 0; i < MOST_PHASES_A_STEP; i++) {
      const length = this.duration(reduced);
      if (this.t < length) return;
      this.t -= length;
      if (this.phase === 'leave') {
        this.enter('away');
        this.wait = this.draw(this.timing.gap);
        this.passTurn();
        return 'gone';
      }
      if (this.phase === 'arrive') this.phase = 'stay';
      else {
        this.startled = this.phase === 'react';
        this.phase = 'leave';
      }
    }
  }

  begin(): boolean {
    if (this.visible) return false;
    this.enter('arrive');
    this.stayFor = this.draw(this.timing.stay);
    this.visits++;
    return true;
  }

  /** Nobody could come now: the next kind tries later. */
  postpone(seconds = this.timing.retry): void {
    if (this.visible) return;
    this.wait = Math.max(this.wait, seconds);
    this.passTurn();
  }

  tap(): boolean {
    if (!this.atEase) return false;
    this.enter('react');
    return true;
  }

  dismiss(): void {
    if (this.atEase) this.enter('leave');
  }

  /** Makes the next visit due at once, of this kind if one is named. */
  summon(kind?: VisitorKind): boolean {
    if (this.visible) return false;
    if (kind) {
      const place = this.order.indexOf(kind);
      if (place < 0) return false;
      this.index = place;
      this.kind = kind;
    }
    this.wait = 0;
    return true;
  }

  /** Neither answering a tap nor on its way out. */
  get atEase(): boolean {
    return this.phase === 'arrive' || this.phase === 'stay';
  }

  private enter(phase: VisitorPhase): void {
    this.phase = phase;
    this.t = 0;
    this.startled = false;
  }

  private passTurn(): void {
    this.index = (this.index + 1) % this.order.length;
    this.kind = this.order[this.index];
  }

  private draw([low, high]: Range): number {
    return low + (high - low) * this.random();
  }
}
