// How the pieces are to lie.

import { shifted } from '../../rules/rounds';

/** The direction of each piece of the puzzle, in quarter turns. */
export const puzzleTurns = (round: number): number[] => shifted([0, 1, 2, 3, 4], round, 4);
