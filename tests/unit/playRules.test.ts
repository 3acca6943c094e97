import { describe, expect, it } from 'vitest';
import {
  deliverFriend,
  LANTERN_PATTERNS,
  lanternPattern,
  newFriendWave,
  wrapFriend,
} from '../../src/activities/adventureRules';
import { dealDeck, flipCard, hideCards, newDeckRound } from '../../src/activities/playGameRules';

it('brings a sea friend home only in a bubble and to its own kind', () => {
  expect(newFriendWave(1).map(friend => friend.kind)).toEqual([1, 2, 0, 1, 2, 0]);
  const wave = newFriendWave(0);
  expect(deliverFriend(wave, 0, 0)).toBe(wave);
  const wrapped = wrapFriend(wave, 0);
  expect(wave[0].bubbled).toBe(false);
  expect(wrapFriend(wrapped, 0)).toBe(wrapped);
  expect(wrapFriend(wrapped, 6)).toBe(wrapped);
  expect(deliverFriend(wrapped, 0, 1)).toBe(wrapped);
  const home = deliverFriend(wrapped, 0, 0);
  expect(home[0].home).toBe(true);
  expect(deliverFriend(home, 0, 0)).toBe(home);
});

it('walks the lantern trails in turn, each kind twice, and hands out copies', () => {
  expect(lanternPattern(-1)).toEqual(LANTERN_PATTERNS[2]);
  lanternPattern(0).fill(9);
  for (const round of [0, 1, 2]) expect(lanternPattern(round).sort()).toEqual([0, 0, 1, 1, 2, 2]);
});

describe('the deck', () => {
  it.each([
    [0, 2],
    [4.9, 8],
    [9, 12],
  ])('deals %d pairs as %d cards, each kind twice', (pairs, cards) => {
    const deck = dealDeck(pairs, () => 1);
    expect(deck.sort((a, b) => a - b)).toEqual(Array.from({ length: cards }, (_, i) => Math.floor(i / 2)));
  });

  it('finds a pair, shows two different cards until they are hidden, and refuses the rest', () => {
    const start = newDeckRound([0, 1, 0, 1]);
    for (const index of [-1, 1.5, 4]) expect(flipCard(start, index)).toBe(start);
    const different = flipCard(flipCard(start, 0), 1);
    expect(different.faceUp).toEqual([0, 1]);
    expect(flipCard(different, 2)).toBe(different);
    const pair = flipCard(flipCard(hideCards(different), 2), 0);
    expect(pair).toMatchObject({ faceUp: [], matched: [2, 0] });
    expect(flipCard(pair, 0)).toBe(pair);
    expect(hideCards(pair)).toBe(pair);
  });
});
