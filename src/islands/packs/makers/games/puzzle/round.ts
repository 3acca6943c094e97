// Which way the pieces of the puzzle point.

import { shifted } from '../../rules/rounds';

/** The quarter turns of each piece in its place. */
export const puzzleTurns = (round: number): number[] => shifted([0, 1, 2, 3, 4], round, 4);
