// How props travel and how they hang on each other.

import { type Object3D, Vector3 } from 'three';
import { clamp01, ease } from '../../../world/kit/easing';

/** Between two places; with a lift it rises first, crosses, and comes down over its place. */
export function liftPath(from: Vector3, to: Vector3, part: number, lift = 0): Vector3 {
  const s = clamp01(part);
  if (s === 0) return from.clone();
  if (s === 1) return to.clone();
  if (lift === 0) return from.clone().lerp(to, ease(s));
  const top = Math.max(from.y, to.y) + lift;
  const point = from.clone().lerp(to, ease(clamp01(2 * (s - 0.25))));
  if (s < 0.25) point.y = from.y + (top - from.y) * ease(4 * s);
  else if (s > 0.75) point.y = top + (to.y - top) * ease(4 * (s - 0.75));
  else point.y = top;
  return point;
}

export interface Mount {
  object: Object3D;
  /** Where it rests, in the world. */
  home: Vector3;
}

/** A place and a size told in the world, as the parent's frame counts them. The place turns with the parent. */
export function mountedPose(position: Vector3, scale: number, parent?: Mount) {
  if (!parent) return { position: position.clone(), scale: new Vector3().setScalar(scale) };
  const size = parent.object.getWorldScale(new Vector3());
  return {
    position: position.clone().sub(parent.home).divide(size),
    scale: new Vector3().setScalar(scale).divide(size),
  };
}

/** Keeps the place that it has in the world. */
export function mountUnder(parent: Object3D, object: Object3D): void {
  if (object.parent !== parent) parent.attach(object);
}
