// Finds the point under the finger at some depth in front of the camera, where a carried thing hangs.

import { Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';

const GRAZING = 0.05;

/** The vector from the eye through a point of the layout that leads one unit deep into the picture. */
export function fingerWay(stage: ActivityStage, x: number, y: number): Vector3 {
  const { direction } = stage.screenRay(x, y);
  const view = stage.camera.getWorldDirection(new Vector3());
  return direction.divideScalar(Math.max(GRAZING, direction.dot(view)));
}

export function pointUnderFinger(stage: ActivityStage, x: number, y: number, depth: number): Vector3 {
  const { origin } = stage.screenRay(x, y);
  return origin.addScaledVector(fingerWay(stage, x, y), depth);
}
