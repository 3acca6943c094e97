import { describe, expect, it } from 'vitest';
import {
  alreadyPlaced,
  cargoReady,
  remainingSupply,
  sameMultiset,
  switchToTurn,
  trainRoute,
  wantsMore,
} from '../../../src/islands/packs/sky/rules';

describe('the sky games’ questions', () => {
  it('count pieces of a kind without touching the lists', () => {
    const used = Object.freeze([2, 0, 2]);
    expect([0, 1, 2].map(kind => remainingSupply(2, used, kind))).toEqual([1, 2, 0]);
    expect(remainingSupply(1, used, 2)).toBe(0);
    expect(wantsMore([0], [0, 1], 0)).toBe(false);
    expect(wantsMore([0], [0, 0], 0)).toBe(true);
    expect(sameMultiset(used, [0, 2, 2])).toBe(true);
    expect(sameMultiset([0, 0, 2], [0, 2, 2])).toBe(false);
    expect(used).toEqual([2, 0, 2]);
  });

  it('tell the first piece from no piece', () => {
    expect(alreadyPlaced([1, 0, 2], [false, true, false], 0)).toBe(true);
    expect(alreadyPlaced([1, 0, 2], [false, true, false], 1)).toBe(false);
  });

  it('let a train go only when all is right', () => {
    expect([cargoReady([1, 1], 1), cargoReady([1], 1), cargoReady([1, 1], 0)]).toEqual([true, false, false]);
  });

  it('turn the switches until the track leads to any station', () => {
    for (const destination of [0, 1, 2])
      for (const start of [0, 1, 2, 3]) {
        const switches = [start & 1, start >> 1];
        for (let turns = 0; turns < 2; turns++) {
          const next = switchToTurn(switches, destination);
          if (next !== null) switches[next] = 1 - switches[next];
        }
        expect(trainRoute(switches)).toBe(destination);
      }
  });
});
