const AWARD_PAUSE_MS = 700;
/** A reward waits until the scene has been drawn this often. */
const AWARD_FRAMES = 2;

/** Hands out each round's reward once, a moment after the round is done. Its times are action time. */
export class AwardQueue<Goal> {
  private readonly rounds = new Set<number>();
  private queue: { goal: Goal; due: number; frames: number }[] = [];

  get pending(): number {
    return this.queue.length;
  }

  requested(round: number): boolean {
    return this.rounds.has(round);
  }

  request(round: number, goal: Goal, now: number): void {
    if (this.rounds.has(round)) return;
    this.rounds.add(round);
    this.queue.push({ goal, due: now + AWARD_PAUSE_MS, frames: 0 });
  }

  /** Lets a scene that was just built show itself before the reward comes. */
  rebuild(now: number): void {
    for (const award of this.queue) {
      award.due = Math.max(award.due, now + AWARD_PAUSE_MS);
      award.frames = 0;
    }
  }

  /** Once a frame: the goals whose reward is due now. */
  settle(now: number, available: boolean, busy: boolean): Goal[] {
    if (!available || busy) return [];
    const due = this.queue.filter(award => ++award.frames >= AWARD_FRAMES && now >= award.due);
    this.queue = this.queue.filter(award => !due.includes(award));
    return due.map(award => award.goal);
  }
}
