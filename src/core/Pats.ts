// Small children do not tap once, they pat. A touch that follows another at once, at the same place, is a pat: it belongs
// to the tap before, whatever has come to lie under the finger since.

/** How soon after the last finger has left, in ms, and how near to where it was, in pixels. */
export const PAT = { ms: 350, reach: 40 };

interface Point {
  x: number;
  y: number;
}

export class Pats {
  /** Whether the latest touch is a pat. */
  follows = false;
  /**
   * What the tap was for that the pats follow. Null: it has missed everything, and the child tries again. Undefined: it was
   * for a button, or nobody listened; the pats do nothing then.
   */
  meant: unknown;
  private last?: { at: Point; when: number };

  down({ x, y }: Point): void {
    const { last } = this;
    this.follows =
      last !== undefined &&
      performance.now() - last.when < PAT.ms &&
      Math.hypot(x - last.at.x, y - last.at.y) < PAT.reach;
  }

  up(at: Point): void {
    this.last = { at, when: performance.now() };
  }
}
