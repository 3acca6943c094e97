// The toy train's loop: an oval over two rows of three pieces of track. Distances along it begin at the left end of the
// front row's straight piece and count to the right.

import { modulo } from '../../../../../world/kit/modulo';
import { TAU } from '../../../../../world/kit/shapes';
import { trainTrackFits } from './round';

const { cos, PI, sin } = Math;

/** How long the sides of a piece of track are. A bend leads from the middle of one side to the middle of the next. */
export const TRAIN_STRAIGHT = 1.05;
const TRAIN_CURVE_RADIUS = TRAIN_STRAIGHT / 2;
const HALF_CIRCLE = PI * TRAIN_CURVE_RADIUS;
export const TRAIN_LOOP_LENGTH = 2 * TRAIN_STRAIGHT + 2 * HALF_CIRCLE;

/** The pieces of track in the order in which the train meets them, and the distance at which each begins. */
const TRAIN_PIECE_ORDER = [4, 5, 2, 1, 0, 3];
const TRAIN_PIECE_STARTS = [
  0,
  TRAIN_STRAIGHT,
  TRAIN_STRAIGHT + HALF_CIRCLE / 2,
  TRAIN_STRAIGHT + HALF_CIRCLE,
  2 * TRAIN_STRAIGHT + HALF_CIRCLE,
  2 * TRAIN_STRAIGHT + 1.5 * HALF_CIRCLE,
];
/** How far before a break the engine's middle stops. */
const STOPS_BEFORE = 0.38;

/** A place on the loop. `heading` is the turn about y that points a vehicle's +x along the track. */
export interface LoopPoint {
  x: number;
  z: number;
  heading: number;
}

export function trainLoopPoint(distance: number): LoopPoint {
  let d = modulo(distance, TRAIN_LOOP_LENGTH);
  // The second half of the loop is the first half, turned by half a turn.
  const half = TRAIN_STRAIGHT + HALF_CIRCLE;
  const side = d < half ? 1 : -1;
  if (side < 0) d -= half;
  const bend = Math.max(0, d - TRAIN_STRAIGHT) / TRAIN_CURVE_RADIUS;
  const x = d < TRAIN_STRAIGHT ? d - TRAIN_CURVE_RADIUS : TRAIN_CURVE_RADIUS + TRAIN_CURVE_RADIUS * sin(bend);
  const z = TRAIN_CURVE_RADIUS * cos(bend);
  return { x: side * x, z: side * z, heading: bend + (side < 0 ? TAU / 2 : 0) };
}

/** How far the engine gets: to the first wrong piece of track, or all the way round. */
export function trainStopDistance(turns: readonly number[]): number {
  const broken = TRAIN_PIECE_ORDER.findIndex(piece => !trainTrackFits(piece, turns[piece]));
  return broken < 0 ? TRAIN_LOOP_LENGTH : Math.max(0, TRAIN_PIECE_STARTS[broken] - STOPS_BEFORE);
}
