// What the blanket is to look like.

import { shifted } from '../../rules/rounds';

/** The yarn of each row of the blanket. */
export const loomRowColors = (round: number): number[] => shifted([0, 1, 2, 1], round, 3);
