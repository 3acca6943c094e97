// How a scoop or a treat hangs under the finger: in front of the camera at its size on the screen, never in the
// counter and never in the awning.

import { Box3, type Object3D, Vector3 } from 'three';
import { hideShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { fingerWay } from '../kits/underFinger';

const NEAREST_REFERENCE = 4;
const FARTHEST = 3;
const NEAREST = 0.2;
/** Things are carried no lower than this, just above the counter. */
const FLOOR = 2.35;

/** What is measured when a thing is picked up. */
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

/** `way` points from the eye through the finger, and is one unit deep. */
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

/** Carries several things as one. Their feet stand in one place. */
export class Grip {
  private readonly frame: GrabFrame;
  private showShadows?: () => void;

  constructor(
    private readonly stage: ActivityStage,
    private readonly things: readonly Object3D[],
    pressed: Object3D,
    gripHeight: number,
    private readonly ceiling: number,
  ) {
    const { camera } = stage;
    const away = pressed.getWorldPosition(new Vector3()).sub(camera.position);
    const [{ position, scale }] = things;
    const box = new Box3();
    for (const thing of things) box.expandByObject(thing);
    this.frame = {
      referenceDepth: Math.max(NEAREST_REFERENCE, away.dot(camera.getWorldDirection(new Vector3()))),
      baseScale: scale.x,
      gripHeight,
      minY: (box.min.y - position.y) / scale.x,
      maxY: (box.max.y - position.y) / scale.x,
    };
  }

  moveTo(x: number, y: number): void {
    this.showShadows ??= hideShadows(this.things);
    const way = fingerWay(this.stage, x, y);
    const { position, scale } = grabPose(this.stage.camera.position, way, this.frame, this.ceiling);
    for (const thing of this.things) {
      thing.position.copy(position);
      thing.scale.setScalar(scale);
    }
  }

  release(): void {
    this.showShadows?.();
  }
}
