const AWARD_PAUSE_MS = 700;
/** How many times the scene must be drawn before a reward may come. */
const AWARD_FRAMES = 2;

/**
 * Hands out each round's reward once, a moment after the round is done. All times are those of the game's `PlayTime`.
 */
export class AwardQueue {
  private readonly rounds = new Set<number>();
  private queue: { goal: number; due: number; frames: number }[] = [];

  get pending(): number {
    return this.queue.length;
  }

  requested(round: number): boolean {
    return this.rounds.has(round);
  }

  /** `goal` tells how many rewards the sticker takes. */
  request(round: number, goal: number, now: number): void {
    if (this.rounds.has(round)) return;
    this.rounds.add(round);
    this.queue.push({ goal, due: now + AWARD_PAUSE_MS, frames: 0 });
  }

  /** Makes waiting rewards wait again, so that a scene that was just rebuilt is seen first. */
  rebuild(now: number): void {
    for (const award of this.queue) {
      award.due = Math.max(award.due, now + AWARD_PAUSE_MS);
      award.frames = 0;
    }
  }

  /** Call it once a frame. Returns the goal of each reward that is due now. */
  settle(now: number, available: boolean, busy: boolean): number[] {
    if (!available || busy) return [];
    const due = this.queue.filter(award => ++award.frames >= AWARD_FRAMES && now >= award.due);
    this.queue = this.queue.filter(award => !due.includes(award));
    return due.map(award => award.goal);
  }
}
