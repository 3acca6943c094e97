// The small questions that several sky games ask before a move counts. Kinds are numbers from 0; nothing here is changed
// in place.

type Kinds = readonly number[];

const count = (list: Kinds, kind: number) => list.filter(entry => entry === kind).length;

/** How many of a kind are left to take. */
export const remainingSupply = (total: number, used: Kinds, kind: number): number =>
  Math.max(0, total - count(used, kind));

export const wantsMore = (have: Kinds, want: Kinds, kind: number): boolean =>
  count(have, kind) < count(want, kind);

/** Whether the one piece of this kind stands in its place already. */
export const alreadyPlaced = (wanted: Kinds, filled: readonly boolean[], kind: number): boolean =>
  wanted.some((entry, i) => entry === kind && filled[i]);
