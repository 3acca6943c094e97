// The three tracks, and how the train goes along them.

import { CatmullRomCurve3, Vector3 } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import type { Way } from '../../../../rounds/Props';

/** A track starts straight ahead, and ends on the left, in the middle or on the right. */
export function laneRoute(number: number): CatmullRomCurve3 {
  const end = (number - 1) * 4;
  return new CatmullRomCurve3([
    new Vector3(0, 0, 2),
    new Vector3(0, 0, 0),
    new Vector3(0.6 * end, 0, -2.5),
    new Vector3(end, 0, -5.5),
  ]);
}

/** Place and heading after a part of the way (0 to 1). The heading turns a model that looks along +x. */
export function laneRoutePose(number: number, part: number): { position: Vector3; heading: number } {
  const route = laneRoute(number);
  const { x, z } = route.getTangent(part);
  return { position: route.getPoint(part), heading: Math.atan2(-z, x) };
}

/** One of the two golden rails, which lie on top of the usual ones. */
export const goldenRail = (number: number, side: number): Point[] =>
  laneRoute(number).points.map(({ x, z }) => [x + 0.45 * side, 0.27, z]);

export const byRail = (number: number): Way => ({
  ms: 1100,
  pose(object, _from, to, part) {
    const { position, heading } = laneRoutePose(number, ease(part));
    object.position.set(position.x, to.y, position.z);
    object.rotation.y = heading;
  },
});
