// Small children don't tap once, they pat. A touch that follows another one at once, at the same place, is a pat: it
// belongs to the tap before it, even if something else lies under the finger by now.

/** A pat comes within this many ms after a finger has lifted, and within this many pixels of it. */
export const PAT = { ms: 350, reach: 24 };

interface Point {
  x: number;
  y: number;
}

export class Pats {
  /** Whether the latest touch is a pat. */
  follows = false;
  /**
   * What the tap before the pats did, which tells what the pats do. "play": they tap what leads on. "miss": it hit
   * nothing, so each pat is a new try. "button": what that has brought about waits for a tap of its own. A tap that came
   * before the game could feel it counts as a miss.
   */
  after: 'play' | 'miss' | 'button' = 'miss';
  /** What was tapped while the game was busy: the first pat that the game has time for taps it. */
  awaited?: string;
  /** Where and when fingers have lifted lately. A second finger that came along may lift after the one that played. */
  private lifts: { at: Point; when: number }[] = [];

  /** Whether a finger had lifted so recently, at that time, that the next touch could be a pat. */
  expected(when = performance.now()): boolean {
    return this.recentLifts(when).length > 0;
  }

  /** `when` is the event's own time stamp, since a busy page may handle a touch long after it came. */
  down({ x, y }: Point, when: number): void {
    this.follows = this.recentLifts(when).some(({ at }) => Math.hypot(x - at.x, y - at.y) < PAT.reach);
  }

  up(at: Point, when: number): void {
    this.lifts = [...this.recentLifts(when), { at, when }];
  }

  private recentLifts(now: number) {
    return this.lifts.filter(({ when }) => now - when < PAT.ms);
  }
}
