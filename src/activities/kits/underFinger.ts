// Where a carried thing belongs: on the ray from the eye through the finger, at a depth along the view.

import { Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';

const GRAZING = 0.05;

/** The way from the eye under a point of the layout, for one unit of depth. */
export function fingerWay(stage: ActivityStage, x: number, y: number): Vector3 {
  const { direction } = stage.screenRay(x, y);
  const view = stage.camera.getWorldDirection(new Vector3());
  return direction.divideScalar(Math.max(GRAZING, direction.dot(view)));
}

export function pointUnderFinger(stage: ActivityStage, x: number, y: number, depth: number): Vector3 {
  const { origin } = stage.screenRay(x, y);
  return origin.addScaledVector(fingerWay(stage, x, y), depth);
}
