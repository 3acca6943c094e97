// Small children do not tap once, they pat. A touch that follows another at once, at the same place, is a pat: it belongs
// to the tap before, whatever has come to lie under the finger since.

/** How soon after the last finger has left, in ms, and how near to where it was, in pixels. */
export const PAT = { ms: 350, reach: 24 };

interface Point {
  x: number;
  y: number;
}

export class Pats {
  /** Whether the latest touch is a pat. */
  follows = false;
  /**
   * What became of the tap before the pats. After a button, or while nobody listened, pats do nothing; after a miss the
   * child tries again.
   */
  after: 'play' | 'miss' | 'nothing' = 'nothing';
  private last?: { at: Point; when: number };

  /** A finger was here just now: the next one may be a pat. */
  get expected(): boolean {
    return this.last !== undefined && performance.now() - this.last.when < PAT.ms;
  }

  down({ x, y }: Point): void {
    const { last } = this;
    this.follows = this.expected && Math.hypot(x - last!.at.x, y - last!.at.y) < PAT.reach;
  }

  up(at: Point): void {
    this.last = { at, when: performance.now() };
  }
}
