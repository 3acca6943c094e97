// Counts which pieces are left and which are still wanted, for the rules of several sky games, and names the pieces
// of a stock. Kinds are numbers from 0.

type Kinds = readonly number[];

const count = (list: Kinds, kind: number) => list.filter(entry => entry === kind).length;

/** How many of a kind are left to take. */
export const remainingSupply = (total: number, used: Kinds, kind: number): number =>
  Math.max(0, total - count(used, kind));

export const wantsMore = (have: Kinds, want: Kinds, kind: number): boolean =>
  count(have, kind) < count(want, kind);

/** Whether the only piece of this kind is in its place already. */
export const alreadyPlaced = (wanted: Kinds, filled: readonly boolean[], kind: number): boolean =>
  wanted.some((entry, i) => entry === kind && filled[i]);

/**
 * Pieces of several kinds, the same number of each. They are taken in order, and each keeps its name wherever it
 * goes.
 */
interface Stock {
  /** The names of the pieces of a kind that are left, the next one first. */
  left(used: Kinds, kind: number): string[];
  /** The name of the piece at this index of the used ones. */
  used(used: Kinds, number: number): string;
}

export function stockOf(piece: string, total: number): Stock {
  const name = (kind: number, n: number) => `${piece}-${kind}-${n}`;
  return {
    left: (used, kind) =>
      Array.from({ length: remainingSupply(total, used, kind) }, (_, i) => name(kind, count(used, kind) + i)),
    used: (used, number) => name(used[number], count(used.slice(0, number), used[number])),
  };
}
