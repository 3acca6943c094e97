import { describe, expect, it } from 'vitest';
import { AwardQueue } from '../../../src/activities/kits/AwardQueue';

describe('awards', () => {
  it('come once a round, 700 ms and two playable frames later', () => {
    const awards = new AwardQueue();
    awards.request(1, 3, 0);
    awards.request(1, 3, 10);
    expect(awards.pending).toBe(1);
    expect(awards.settle(800, false, false)).toEqual([]);
    expect(awards.settle(800, true, true)).toEqual([]);
    expect(awards.settle(800, true, false)).toEqual([]);
    expect(awards.settle(816, true, false)).toEqual([3]);
    expect([awards.pending, awards.requested(1), awards.requested(2)]).toEqual([0, true, false]);
  });

  it('wait the whole time again after the scene was rebuilt', () => {
    const awards = new AwardQueue();
    awards.request(1, 3, 300);
    for (const now of [400, 500, 999]) expect(awards.settle(now, true, false)).toEqual([]);
    awards.rebuild(5000);
    for (const now of [5001, 5350, 5699]) expect(awards.settle(now, true, false)).toEqual([]);
    expect(awards.settle(5700, true, false)).toEqual([3]);
  });
});
