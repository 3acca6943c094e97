// Poses of carried and flying things, copied so that nobody shares them.

import { type Object3D, Quaternion, Vector3 } from 'three';
import type { Pose } from '../../activities/kits/poseTransfer';

export type ObjectPose = Pose;

export const poseSnapshot = ({ position, quaternion, scale }: Object3D): ObjectPose => ({
  position: position.clone(),
  quaternion: quaternion.clone(),
  scale: scale.clone(),
});

export function worldPoseSnapshot(object: Object3D): ObjectPose {
  const pose = { position: new Vector3(), quaternion: new Quaternion(), scale: new Vector3() };
  object.updateWorldMatrix(true, false);
  object.matrixWorld.decompose(pose.position, pose.quaternion, pose.scale);
  return pose;
}

export function applyPose(object: Object3D, { position, quaternion, scale }: ObjectPose): void {
  object.position.copy(position);
  object.quaternion.copy(quaternion);
  object.scale.copy(scale);
}

export function visibleInTree(object: Object3D): boolean {
  for (let node: Object3D | null = object; node; node = node.parent) if (!node.visible) return false;
  return true;
}
