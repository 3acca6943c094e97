// Works out how animals travel: in arcs through the air, and along paths over the ground.

import type { Vector3Like } from 'three';
import { clamp01 } from '../../world/kit/easing';
import { pathLength, stretchAt } from '../../world/kit/paths';

export function lerpPoint<T extends Vector3Like>(a: Vector3Like, b: Vector3Like, t: number, out: T): T {
  return Object.assign(out, {
    x: a.x + (b.x - a.x) * t,
    y: a.y + (b.y - a.y) * t,
    z: a.z + (b.z - a.z) * t,
  });
}

/** A flight from one point to another that rises `lift` above the higher of them half-way. */
export function arcPoint<T extends Vector3Like>(
  from: Vector3Like,
  to: Vector3Like,
  lift: number,
  t: number,
  out: T,
): T {
  const part = clamp01(t);
  const peak = Math.max(from.y, to.y) + lift;
  const middle = 2 * peak - (from.y + to.y) / 2;
  lerpPoint(from, to, part, out);
  return Object.assign(out, {
    y: (1 - part) ** 2 * from.y + 2 * part * (1 - part) * middle + part ** 2 * to.y,
  });
}

/** The yaw that turns a model's +z from one point towards the other. */
export function headingTo(a: Vector3Like, b: Vector3Like): number {
  return Math.atan2(b.x - a.x, b.z - a.z);
}

/** The point at a fraction of the path's length, with the heading of the stretch that it lies on. */
export function pointAlongPath(path: readonly Vector3Like[], u: number): Vector3Like & { heading: number } {
  if (path.length < 2) return { ...(path[0] ?? { x: 0, y: 0, z: 0 }), heading: 0 };
  const { from, to, part } = stretchAt(path, clamp01(u) * pathLength(path));
  return lerpPoint(from, to, part, { x: 0, y: 0, z: 0, heading: headingTo(from, to) });
}
