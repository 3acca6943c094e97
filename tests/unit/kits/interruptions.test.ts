import { describe, expect, it } from 'vitest';
import { AvailabilityTracker } from '../../../src/activities/kits/interruptions';

describe('availability', () => {
  it('comes back only after every interruption has ended; a rebuild keeps those that it is not told of', () => {
    const play = new AvailabilityTracker();
    const [game, stage] = [new EventTarget(), new EventTarget()];
    play.blur('window');
    play.lost(game);
    play.rebuild(false, [
      { target: game, lost: false },
      { target: stage, lost: true },
    ]);
    expect([play.unavailable, play.lostContexts]).toEqual([true, 1]);
    play.restored(stage);
    expect(play.unavailable).toBe(true);
    play.focus('window');
    expect(play.unavailable).toBe(false);
    play.visibility(true);
    expect(play.unavailable).toBe(true);
  });
});
