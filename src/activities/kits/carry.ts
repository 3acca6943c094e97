// Lets a prop be carried under the finger: near the camera, as large to the eye as it was when it was picked up.

import { type Object3D, Quaternion, Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { pointUnderFinger } from './underFinger';

/** How far in front of the camera a carried prop hangs. */
const CARRY_DEPTH = 3;
const NEAREST_GRIP = 0.1;

/** How a prop was held at pick-up. */
export interface CarryGrip {
  worldScale: Vector3;
  /** Distance in front of the camera. */
  depth: number;
  /** Its rotation relative to the camera. */
  relativeQuaternion: Quaternion;
  /** From the finger to the prop, in layout pixels. */
  offset: { x: number; y: number };
}

export interface ObjectPose {
  position: Vector3;
  scale: Vector3;
  quaternion: Quaternion;
}

export function beginCarry(stage: ActivityStage, object: Object3D, x: number, y: number): CarryGrip {
  const point = stage.project(object);
  const distance = object.getWorldPosition(new Vector3()).sub(stage.camera.position);
  const view = stage.camera.getWorldDirection(new Vector3());
  return {
    worldScale: object.getWorldScale(new Vector3()),
    depth: Math.max(NEAREST_GRIP, distance.dot(view)),
    relativeQuaternion: stage.camera.quaternion
      .clone()
      .invert()
      .multiply(object.getWorldQuaternion(new Quaternion())),
    offset: { x: point.x - x, y: point.y - y },
  };
}

/** The world pose under the finger: near the camera, as large to the eye as it was at pick-up. */
export function carryPoseAt(stage: ActivityStage, x: number, y: number, grip: CarryGrip): ObjectPose {
  return {
    position: pointUnderFinger(stage, x + grip.offset.x, y + grip.offset.y, CARRY_DEPTH),
    scale: grip.worldScale.clone().multiplyScalar(CARRY_DEPTH / grip.depth),
    quaternion: stage.camera.quaternion.clone().multiply(grip.relativeQuaternion),
  };
}

/** The world pose in which a finger would hold a prop over another thing. */
export function poseOver(stage: ActivityStage, prop: Object3D, thing: Object3D): ObjectPose {
  const [here, there] = [prop, thing].map(object => stage.project(object));
  return carryPoseAt(stage, there.x, there.y, beginCarry(stage, prop, here.x, here.y));
}

export function applyCarryPose(object: Object3D, pose: ObjectPose): void {
  applyPose(object, pose);
  const { parent } = object;
  if (!parent) return;
  parent.updateWorldMatrix(true, false);
  parent.worldToLocal(object.position);
  object.scale.divide(parent.getWorldScale(new Vector3()));
  object.quaternion.premultiply(parent.getWorldQuaternion(new Quaternion()).invert());
}

/** A copy of a prop's pose in its parent. */
export const poseSnapshot = ({ position, quaternion, scale }: ObjectPose): ObjectPose => ({
  position: position.clone(),
  quaternion: quaternion.clone(),
  scale: scale.clone(),
});

/** A prop's pose in the world. */
export function worldPoseSnapshot(object: Object3D): ObjectPose {
  object.updateWorldMatrix(true, false);
  const pose = { position: new Vector3(), quaternion: new Quaternion(), scale: new Vector3() };
  object.matrixWorld.decompose(pose.position, pose.quaternion, pose.scale);
  return pose;
}

/** A prop's pose in the world as it is seen: it may still be on its way to where the game has posed it. */
export const seenPose = (stage: ActivityStage, object: Object3D): ObjectPose =>
  stage.asDrawn(() => worldPoseSnapshot(object));

export function applyPose(object: Object3D, { position, scale, quaternion }: ObjectPose): void {
  object.position.copy(position);
  object.scale.copy(scale);
  object.quaternion.copy(quaternion);
}
