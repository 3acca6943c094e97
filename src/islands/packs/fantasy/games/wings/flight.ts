// The course of the wing school: three gates across the valley and a pad to land on, mirrored every other round.

import type { Point } from '../../../../../world/kit/drawn';
import { isWide } from '../../views';

const START: Point = [0, 0.12, 1];
/** How far a landed glider turns its nose from the child. */
const ASLANT = 1.25;
const GATE = { size: 2.15, middle: 1.15, over: 0.65 };

/** The landing pad: on the right for an odd `side`, on the left for an even one. */
export function wingLandingPoint(side: number, W = 390, H = 844): Point {
  const [x, z] = isWide(W, H) ? [8, -15.5] : [3.5, -15];
  return [side % 2 ? x : -x, 2.292, z];
}

export function gatePoints(round: number): [Point, Point, Point] {
  const c = round % 2 ? -1 : 1;
  return [
    [-1.8 * c, 2, -2],
    [1.8 * c, 2.5, -5],
    [0.4 * c, 2.8, -8],
  ];
}

export function gliderSpot(round: number, route: number, done: boolean, W: number, H: number): Point {
  if (done) return wingLandingPoint(round, W, H);
  return route > 0 ? gatePoints(round)[route - 1] : START;
}

/** The rotation about y that points the glider's nose along its last hop, or at the start along the first one. */
export function gliderHeading(round: number, route: number, done = false, W = 390, H = 844): number {
  const points = [START, ...gatePoints(round)];
  const to = done ? wingLandingPoint(round, W, H) : points[Math.max(1, route)];
  const from = points[done ? 3 : Math.max(0, route - 1)];
  return Math.atan2(from[0] - to[0], from[2] - to[2]);
}

/** The landed glider's rotation: it stands aslant before the child, with its body, wings and tail behind its face. */
export const landedHeading = (round: number): number => Math.PI + (round % 2 ? -ASLANT : ASLANT);

/** The gate's ring surrounds the flight, and its posts reach the ground. */
export function gatePlacement(round: number, gate: number) {
  const [x, y, z] = gatePoints(round)[gate];
  const height = y + GATE.over - GATE.middle * GATE.size;
  const place: Point = [x, height, z];
  return {
    place,
    scale: GATE.size,
    variant: height / GATE.size,
    rotation: gliderHeading(round, gate + 1),
  };
}
