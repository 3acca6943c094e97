// How the ramps are to lie.

import { shifted } from '../../rules/rounds';

/** The ramps for one marble; the next marble of a round counts on. */
export const marbleRampTargets = (run: number): number[] => shifted([1, 2, 1], run, 3);
