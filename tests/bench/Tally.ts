// Counts the right and wrong moves and the rounds that a game reports to the gameplay counters.

import { GameplayCounters } from '../../src/core/counters';

export class Tally extends GameplayCounters {
  right = 0;
  wrong = 0;
  /** How often the child has begun a new round. */
  rounds = 0;

  constructor() {
    super({
      platform: 'web',
      activities: new Set(),
      progressActivities: new Set(),
      now: () => 0,
      day: () => '',
      history: { read: () => null, write() {}, clear() {} },
      send: async () => {},
    });
  }

  override get collecting(): boolean {
    return true;
  }

  override progress(): void {
    this.right++;
  }

  override retry(): void {
    this.wrong++;
  }

  override replay(): void {
    this.rounds++;
  }
}
