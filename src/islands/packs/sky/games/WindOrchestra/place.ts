// The open-air theatre of the wind orchestra: a column for each pipe, with its sign over it, its valve below and its bell in
// front.

import type { Point } from '../../../../../world/kit/drawn';
import { ORGAN_PIPE_SCALE } from '../../kit';
import type { SkyPlace, Spot } from '../../skyPlace';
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
/** The fixed pipes around it are made to its size. */
export const routeSpot = (i: number): Spot => ({ at: pipeAt(i), size: 1 });

export const signSpot = (i: number): Spot => ({ at: signAt(i), size: 0.98 });

/** As large as a phone needs it, and so far in front. */
export const valveSpot = (i: number, { compact }: Screen): Spot => ({
  at: [COLUMNS[i], 1.2, compact ? 1.4 : 0.34],
  size: compact ? 1.7 : 1.2,
});

export const bellSpot = (i: number): Spot => ({ stands: [COLUMNS[i], 0.6, 5], size: 1.65 });
export const BREEZE: Spot = { stands: [0, 0.7, 7.5], size: 1.2 };

/** Beside the bells, or between them where there is no room. */
export const lambSpot = ({ wide }: Screen): Spot & { at: Point } =>
  wide ? { at: [5.5, 0.18, 2.4], size: 1.35 } : { at: [1.6, 0.18, 2.5], size: 1 };
