// The open-air theatre of the wind orchestra: a column for each pipe, with its sign over it, its valve below and its
// bell in front.

import type { Point } from '../../../../../world/kit/drawn';
import { ORGAN_PIPE_SCALE } from '../../kit';
import type { SkyPlace, Spot } from '../../skyPlace';
import type { LambPlace } from '../../stage/Lamb';
import { type Screen, USUAL_VIEWS } from '../../views';
import { COLUMNS, concertStage, signAt } from './concert';

export const place: SkyPlace = {
  setting: 'hall',
  views: {
    ...USUAL_VIEWS,
    near: { fov: 44, aim: 1.1, stars: [-11.8, 5.6, -9], again: [5.8, 0.24, 5.2] },
  },
  furnish: concertStage,
};

const pipeAt = (i: number): Point => [COLUMNS[i], 2.5, -1];
export const pipeSpot = (i: number): Spot => ({ at: pipeAt(i), size: ORGAN_PIPE_SCALE });
/** The fixed tubes, whose model is already as large as the scaled pipe. */
export const routeSpot = (i: number): Spot => ({ at: pipeAt(i), size: 1 });

export const signSpot = (i: number): Spot => ({ at: signAt(i), size: 0.98 });

/** On small screens a valve is larger and further in front, to be pressed more easily. */
export const valveSpot = (i: number, { compact }: Screen): Spot => ({
  at: [COLUMNS[i], 1.2, compact ? 1.4 : 0.34],
  size: compact ? 1.7 : 1.2,
});

export const bellSpot = (i: number): Spot => ({ stands: [COLUMNS[i], 0.6, 5], size: 1.65 });
export const BREEZE: Spot = { stands: [0, 0.7, 7.5], size: 1.2 };

/** The lamb that listens stands beside the bells, or between them on a narrow screen. */
export const lambPlace = ({ wide }: Screen): LambPlace => ({
  ...(wide ? { at: [5.5, 0.18, 2.4], size: 1.35 } : { at: [1.6, 0.18, 2.5], size: 1 }),
  scarf: 0xe58aa6,
});
