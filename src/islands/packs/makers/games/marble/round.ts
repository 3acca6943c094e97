// How the ramps must lie.

import { shifted } from '../../rules/rounds';

/** The setting that each ramp needs. `run` counts the marbles over all rounds. */
export const marbleRampTargets = (run: number): number[] => shifted([1, 2, 1], run, 3);
