// The dyer's phases, and what the dyes make.

import { shifted } from '../../rules/rounds';

export const DYE = { mix: 0, squeeze: 1, hang: 2 } as const;

/** The two dyes of each mix. */
export const DYE_PAIRS = [
  [0, 1],
  [1, 2],
  [0, 2],
] as const;

/** Which mix the dyes in the bowl make; -1 while they make none. */
export function dyeMixIndex(dyes: readonly number[]): number {
  const bowl = new Set(dyes);
  return DYE_PAIRS.findIndex(pair => bowl.size === 2 && pair.every(dye => bowl.has(dye)));
}

/** The mix of each of the three cloths. */
export const dyeClothMixes = (round: number): number[] => shifted([0, 1, 2], round, 3);
