// How the mirrors are to stand.

import { shifted } from '../../rules/rounds';

/** The quarter turns of each mirror. */
export const lighthouseMirrorTurns = (round: number): number[] => shifted([1, 2, 3], round, 4);
