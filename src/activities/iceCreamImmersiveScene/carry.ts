// How a scoop or a treat hangs under the finger: in front of the camera at its size on the screen, never in the
// counter and never in the awning.

import type { Vector3 } from 'three';

const FARTHEST = 3;
const NEAREST = 0.2;
/** Just above the counter. */
const FLOOR = 2.35;

/** Taken when a thing is picked up. */
export interface GrabFrame {
  /** How far the pressed place lies along the view. */
  referenceDepth: number;
  baseScale: number;
  /** How far above its foot the thing is held, in its own scale. */
  gripHeight: number;
  /** How far it reaches below and above its foot, in its own scale. */
  minY: number;
  maxY: number;
}

/** `way` leads from the eye under the finger, for one unit of depth. */
export function grabPose(
  eye: Vector3,
  way: Vector3,
  { referenceDepth, baseScale, gripHeight, minY, maxY }: GrabFrame,
  ceiling: number,
): { position: Vector3; scale: number } {
  const scaleByDepth = baseScale / referenceDepth;
  const top = way.y + (maxY - gripHeight) * scaleByDepth;
  const bottom = way.y + (minY - gripHeight) * scaleByDepth;
  let depth = FARTHEST;
  if (top > 0) depth = Math.min(depth, (ceiling - eye.y) / top);
  if (bottom < 0) depth = Math.min(depth, (FLOOR - eye.y) / bottom);
  depth = Math.max(NEAREST, depth);
  const scale = scaleByDepth * depth;
  const position = eye.clone().addScaledVector(way, depth);
  position.y -= gripHeight * scale;
  return { position, scale };
}
