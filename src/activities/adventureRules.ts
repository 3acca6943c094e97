// The pure rules of two games: the sea friends that come in waves and are brought home in bubbles, and the lantern
// trails of the fireflies. A refused step returns the very list it was given.

import { modulo } from '../world/kit/modulo';

const FRIENDS_IN_A_WAVE = 6;
const FRIEND_KINDS = 3;

export interface SeaFriend {
  kind: number;
  bubbled: boolean;
  home: boolean;
}

export function newFriendWave(wave: number): SeaFriend[] {
  return Array.from({ length: FRIENDS_IN_A_WAVE }, (_, slot) => ({
    kind: (slot + wave) % FRIEND_KINDS,
    bubbled: false,
    home: false,
  }));
}

export function wrapFriend(friends: SeaFriend[], index: number): SeaFriend[] {
  const friend = friends[index];
  if (!friend || friend.home || friend.bubbled) return friends;
  return friends.map(each => (each === friend ? { ...friend, bubbled: true } : each));
}

export function deliverFriend(friends: SeaFriend[], index: number, homeKind: number): SeaFriend[] {
  const friend = friends[index];
  if (!friend?.bubbled || friend.home || friend.kind !== homeKind) return friends;
  return friends.map(each => (each === friend ? { ...friend, home: true } : each));
}

/** The kinds of the six lanterns in trail order; every kind stands twice in each pattern. */
export const LANTERN_PATTERNS: readonly (readonly number[])[] = [
  [0, 1, 2, 1, 0, 2],
  [2, 0, 1, 2, 1, 0],
  [1, 2, 0, 0, 2, 1],
];

export function lanternPattern(round: number): number[] {
  const count = LANTERN_PATTERNS.length;
  return [...LANTERN_PATTERNS[modulo(round, count)]];
}
