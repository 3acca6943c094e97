// How much of the screen answers a press on a thing: what shows of it, and on a small screen what a small finger needs.

import { type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';

export interface Reach {
  /** In world units. */
  width: number;
  height: number;
  /** In layout pixels. */
  least: readonly [width: number, height: number];
}

export function reachOnScreen(stage: ActivityStage, thing: Object3D, { width, height, least }: Reach) {
  const { camera, H } = stage;
  const depth = -thing.getWorldPosition(new Vector3()).applyMatrix4(camera.matrixWorldInverse).z;
  const unit = (camera.projectionMatrix.elements[5] * H) / 2 / depth;
  return { width: Math.max(least[0], width * unit), height: Math.max(least[1], height * unit) };
}
