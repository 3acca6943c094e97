// The way of something that moves along a line of points.

import { MathUtils, Vector3, type Vector3Like } from 'three';

export interface RoutePose {
  position: Vector3;
  /** The yaw that turns a model's +z along the line. */
  heading: number;
}

/** The pose at a part of the way, from 0 to 1. Every stretch between two points counts the same, however long it is. */
export function polylinePose(points: readonly Vector3Like[], fraction: number): RoutePose {
  const way = MathUtils.clamp(fraction, 0, 1) * (points.length - 1);
  const stretch = Math.min(points.length - 2, Math.floor(way));
  const from = points[stretch];
  const to = points[stretch + 1];
  const position = new Vector3().copy(from).lerp(new Vector3().copy(to), way - stretch);
  return { position, heading: Math.atan2(to.x - from.x, to.z - from.z) };
}
