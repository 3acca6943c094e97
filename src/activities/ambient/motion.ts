// Works out how visitors turn and travel. A heading is a direction on the ground: 0 looks along +x, a quarter turn away
// from the viewer.

import { Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import { shortWay } from '../../world/kit/modulo';

/** For anything that flies or walks: yaw first, then pitch, then roll. */
export const HEADING_ORDER = 'YZX';

const { PI } = Math;

export const clampedSmoothstep = ease;

interface GroundPoint {
  x: number;
  z: number;
}

export const groundHeading = (from: GroundPoint, to: GroundPoint) =>
  Math.atan2(-(to.z - from.z), to.x - from.x);

export const headingVector = (heading: number, out = new Vector3()) =>
  out.set(Math.cos(heading), 0, -Math.sin(heading));

/** Part f of the shortest way round. */
export function turnToward(from: number, to: number, f: number): number {
  return from + shortWay(to - from) * clampedSmoothstep(f);
}

export const arcLift = (f: number, height: number) => Math.sin(clamp01(f) * PI) * height;
