import { describe, expect, it } from 'vitest';
import { alreadyPlaced, remainingSupply, wantsMore } from '../../../src/islands/packs/sky/supplies';

describe('the sky games’ questions', () => {
  it('count pieces of a kind without touching the lists', () => {
    const used = Object.freeze([2, 0, 2]);
    expect([0, 1, 2].map(kind => remainingSupply(2, used, kind))).toEqual([1, 2, 0]);
    expect(remainingSupply(1, used, 2)).toBe(0);
    expect(wantsMore([0], [0, 1], 0)).toBe(false);
    expect(wantsMore([0], [0, 0], 0)).toBe(true);
    expect(used).toEqual([2, 0, 2]);
  });

  it('tell the first piece from no piece', () => {
    expect(alreadyPlaced([1, 0, 2], [false, true, false], 0)).toBe(true);
    expect(alreadyPlaced([1, 0, 2], [false, true, false], 1)).toBe(false);
  });
});
