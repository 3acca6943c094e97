import { describe, expect, it } from 'vitest';
import { boardLayout } from '../../src/activities/Memory/layout';
import {
  advancePalace,
  countFlip,
  helpShell,
  newPalace,
  openShell,
  type PalaceState,
  settlePalace,
  shellOpenness,
} from '../../src/activities/Memory/rules';

const dealt = (deck: number[], reduced = false): PalaceState => {
  const palace = newPalace(deck.length / 2, 0, reduced);
  return { ...palace, round: { ...palace.round, deck } };
};
const THREE = [0, 0, 1, 1, 2, 2];

describe('the palace', () => {
  it('never deals the same board twice in a row', () => {
    const first = newPalace(3, 0, false, () => 0.5);
    const second = newPalace(3, 1, false, () => 0.5, first.round.deck);
    expect(second.round.deck).not.toEqual(first.round.deck);
    expect([...second.round.deck].sort()).toEqual(THREE);
    expect(newPalace(1, 1, false, () => 0.5, [0, 0]).round.deck).toEqual([0, 0]);
  });

  it.each([
    [3, 1600],
    [4, 1300],
    [6, 1000],
  ])('shows two different friends of %d pairs for %d ms, however calm, then hides them', (pairs, peek) => {
    const deck = Array.from({ length: 2 * pairs }, (_, i) => Math.floor(i / 2));
    const one = advancePalace(openShell(dealt(deck, true), 0, 100), 101);
    expect(one).toMatchObject({ phase: 'ready', opening: -1, round: { faceUp: [0] } });
    const two = openShell(one, 2, 200);
    expect(openShell(two, 3, 200)).toBe(two);
    expect(advancePalace(two, 200 + peek)).toMatchObject({ phase: 'mismatch', until: 201 + peek });
    const hidden = advancePalace(two, 202 + peek);
    expect(hidden).toMatchObject({ phase: 'ready', round: { faceUp: [], matched: [] } });
  });

  it('brings a pair home on time although the frame is late, and ends with the last', () => {
    let palace = dealt([0, 0, 1, 1]);
    for (const card of [0, 1, 2]) palace = advancePalace(openShell(palace, card, 0), 5000);
    expect(palace).toMatchObject({ phase: 'ready', moving: [], round: { matched: [0, 1], faceUp: [2] } });
    palace = openShell(palace, 3, 1000);
    expect(advancePalace(palace, 1300)).toMatchObject({ phase: 'swimming', started: 1240, until: 2240 });
    expect(advancePalace(palace, 2240).phase).toBe('complete');
    expect(settlePalace(palace)).toMatchObject({ phase: 'complete', moving: [], opening: -1 });
  });

  it('settles an interruption: different friends hide, a first one stays', () => {
    const one = openShell(dealt(THREE), 0, 0);
    expect(settlePalace(one)).toMatchObject({ phase: 'ready', round: { faceUp: [0] } });
    const two = openShell(settlePalace(one), 5, 0);
    expect(settlePalace(two)).toMatchObject({ phase: 'ready', round: { faceUp: [] } });
    const ready = dealt(THREE);
    expect(settlePalace(ready)).toBe(ready);
  });

  it('opens and closes the lids by the part of the phase', () => {
    const two = openShell(settlePalace(openShell(dealt(THREE), 0, 0)), 5, 0);
    const lids = (palace: PalaceState) => [0, 1, 5].map(card => shellOpenness(palace, card, 0.25));
    expect(lids(two)).toEqual([1, 0, 0.25]);
    expect(lids(advancePalace(two, 1900))).toEqual([0.75, 0, 0.75]);
  });

  it('counts taps that open a shell, and no others', () => {
    const counted: string[] = [];
    const counters = {
      action: (name: string) => counted.push(name),
      progress: () => counted.push('progress'),
      retry: () => counted.push('retry'),
    };
    const play = (palace: PalaceState, card: number) => {
      const next = openShell(palace, card, 0);
      countFlip(palace, next, counters);
      return settlePalace(next);
    };
    const one = play(dealt(THREE), 0);
    for (const card of [0, 1, 2]) play(one, card);
    expect(counted).toEqual(['match', 'match', 'progress', 'match', 'retry']);
  });
});

it.each([
  ['the twin of the open one', [0], [], [1, 3], 3],
  ['something new when the twin is unknown', [0], [], [1], 2],
  ['a pair that was seen', [], [], [1, 4, 2], 1],
  ['something new when nothing is sure', [], [], [0, 1], 2],
  ['nothing when all are home', [], [0, 3, 1, 4, 2, 5], [0, 1, 2, 3, 4, 5], undefined],
])('the help remembers: %s', (_, open, matched, seen, expected) => {
  // The pairs are the cards 0 and 3, 1 and 4, 2 and 5.
  const deck = [0, 1, 2, 0, 1, 2];
  expect(helpShell(deck, open, matched, new Set(seen))).toBe(expected);
});

it.each([
  [390, 844, 3, 2, 3],
  [390, 844, 6, 3, 4],
  [800, 700, 6, 4, 3],
  [1280, 720, 6, 6, 2],
  [1280, 720, 3, 3, 2],
])('lays the board on %d × %d for %d pairs in %d columns and %d rows', (W, H, pairs, columns, rows) => {
  const board = boardLayout(W, H, pairs);
  expect(board).toMatchObject({ columns, rows });
  expect(columns * rows).toBe(2 * pairs);
  const [x, , z] = board.positions[0];
  expect(board.positions[2 * pairs - 1][0]).toBeCloseTo(-x);
  expect(board.positions[2 * pairs - 1][2]).toBeGreaterThan(z);
});

it('sees the board of a slim or short phone from where it fits', () => {
  const height = (W: number, H: number) => boardLayout(W, H, 3).camera.position[1];
  expect(height(390, 844)).toBeCloseTo(16.8);
  expect(height(330, 1000)).toBeCloseTo((16.8 * 0.44) / 0.33);
  expect(height(320, 568)).toBeCloseTo(16.8 * 0.87);
});
