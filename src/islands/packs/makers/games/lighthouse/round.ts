// Where the mirrors must point.

import { shifted } from '../../rules/rounds';

/** The quarter turns that each mirror needs. */
export const lighthouseMirrorTurns = (round: number): number[] => shifted([1, 2, 3], round, 4);
