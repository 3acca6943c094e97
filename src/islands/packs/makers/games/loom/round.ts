// The pattern of the blanket.

import { shifted } from '../../rules/rounds';

/** The colour of yarn that each row needs. */
export const loomRowColors = (round: number): number[] => shifted([0, 1, 2, 1], round, 3);
