import { describe, expect, it } from 'vitest';
import { ActionClock, travelProgress } from '../../../src/activities/kits/playClock';

describe('play time', () => {
  it('stands still in a pause, the first one counting', () => {
    const clock = new ActionClock();
    clock.resume(500);
    clock.pause(1000);
    clock.pause(1500);
    expect([clock.now(2000), clock.now(9000)]).toEqual([1000, 1000]);
    clock.resume(3000);
    expect([clock.now(3000), clock.now(4000)]).toEqual([1000, 2000]);
  });

  it('tells the part of a travel that is done', () => {
    expect([900, 1225, 1500].map(now => travelProgress(1000, now))).toEqual([0, 0.5, 1]);
  });
});
