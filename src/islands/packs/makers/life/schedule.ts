// Who visits which workshop, and when: one animal at a time, taking turns.

import { MAKER_KINDS, type MakerKind } from '../kinds';
import { type MakerVisitorKind, placeOf } from '../place';

export const MAKER_VISITORS = Object.fromEntries(
  MAKER_KINDS.map(kind => [kind, placeOf(kind).visitors]),
) as Record<MakerKind, readonly MakerVisitorKind[]>;

/** In seconds; `retry` is for when nobody found a place. */
export const MAKER_VISIT_TIMING = { first: [10, 22], gap: [20, 45], stay: [13, 19], retry: [3, 6] } as const;

export class MakerVisitSchedule {
  phase: 'waiting' | 'visiting' | 'leaving' = 'waiting';
  kind?: MakerVisitorKind;
  private nextAt: number;
  private leaveAt = 0;
  private last?: MakerVisitorKind;

  constructor(
    private readonly roster: readonly MakerVisitorKind[],
    private readonly random: () => number = Math.random,
    now = 0,
  ) {
    this.nextAt = now + this.draw('first');
  }

  update(now: number): 'arrive' | 'leave' | undefined {
    if (this.phase === 'waiting' && now >= this.nextAt) {
      const others = this.roster.filter(kind => kind !== this.last);
      const candidates = others.length > 0 ? others : this.roster;
      this.begin(
        candidates[Math.min(candidates.length - 1, Math.floor(this.random() * candidates.length))],
        now,
      );
      return 'arrive';
    }
    if (this.phase !== 'visiting' || now < this.leaveAt) return;
    this.phase = 'leaving';
    return 'leave';
  }

  begin(kind: MakerVisitorKind, now: number): void {
    this.kind = kind;
    this.phase = 'visiting';
    this.leaveAt = now + this.draw('stay');
  }

  /** There was no place for it: the other kind tries soon. */
  skip(now: number): void {
    this.wait(now, 'retry');
  }

  gone(now: number): void {
    this.wait(now, 'gap');
  }

  /** It answers, and leaves by itself. */
  tapped(): void {
    if (this.phase === 'visiting') this.phase = 'leaving';
  }

  private wait(now: number, range: 'retry' | 'gap'): void {
    this.last = this.kind;
    this.kind = undefined;
    this.phase = 'waiting';
    this.nextAt = now + this.draw(range);
  }

  private draw(range: keyof typeof MAKER_VISIT_TIMING): number {
    const [low, high] = MAKER_VISIT_TIMING[range];
    return low + (high - low) * this.random();
  }
}
