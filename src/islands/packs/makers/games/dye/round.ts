// The phases of dyeing, and which two dyes make which colour.

import { shifted } from '../../rules/rounds';

export const DYE = { mix: 0, squeeze: 1, hang: 2 } as const;

/** For each mixed colour, the two dyes that make it. */
export const DYE_PAIRS = [
  [0, 1],
  [1, 2],
  [0, 2],
] as const;

/** The number of the mixed colour that these dyes make; -1 while they make none. */
export function dyeMixIndex(dyes: readonly number[]): number {
  const bowl = new Set(dyes);
  return DYE_PAIRS.findIndex(pair => bowl.size === 2 && pair.every(dye => bowl.has(dye)));
}

/** The mixed colour that each of the three cloths needs. */
export const dyeClothMixes = (round: number): number[] => shifted([0, 1, 2], round, 3);
