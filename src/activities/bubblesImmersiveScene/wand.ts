// The bubble wand on its stand, and the shell that takes its place when all friends are home.

import {
  DoubleSide,
  type Group,
  MeshBasicMaterial,
  type Object3D,
  RingGeometry,
  TorusGeometry,
  type Vector3Like,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, ring, tubeAlong } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { clearColours, type Halo, halo } from './glow';
import { scallopEdge, scallopHalf, scallopRibs } from './scallop';

const { PI } = Math;
const LOOP = { height: 0.37, radius: 0.46, tube: 0.075 };

export interface WandArt {
  root: Group;
  glow: Halo;
}

export function makeWand(stage: ActivityStage, { x, y, z }: Vector3Like): WandArt {
  const root = stage.faceCamera(stage.worldGroup(x, y, z));
  stage.cylinder(root, 0xd47f37, 0, -0.6, 0, 0.1, 0.13, 1.3);
  for (const height of [-0.35, -0.54, -0.73]) ring(stage, root, 0xffe0a1, [0, height, 0], 0.11, 0.035);
  ball(stage, root, 0xffe3a0, [0, -1.24, 0], 0.17);
  stage.torus(root, 0xffcf71, 0, LOOP.height, 0, LOOP.radius, LOOP.tube);
  ball(stage, root, 0xffcf71, [0, -0.02, 0], 0.16, 0.14, 0.15);
  ball(stage, root, 0xffffe4, [-0.31, LOOP.height + 0.35, 0.06], 0.09, 0.035, 0.03).rotation.z = 0.75;
  mergeStaticMeshes(stage, root, [], clearColours(stage));

  const film = stage.mesh(root, 0xb3faf0, new RingGeometry(0, 0.4, 32), 0, LOOP.height, 0);
  film.material = new MeshBasicMaterial({
    color: 0xb3faf0,
    transparent: true,
    opacity: 0.19,
    side: DoubleSide,
    depthWrite: false,
  });
  withoutShadows(film);
  const glow = halo(stage, root, 0xffecc0, 0.82);
  glow.position.y = 0.2;
  return { root, glow };
}

export function wandStand(stage: ActivityStage, parent: Object3D, { x, z }: Vector3Like): void {
  const stand = addGroup(parent, x, 0.05, z);
  ball(stage, stand, 0x598e92, [0, -0.08, 0], 0.82, 0.24, 0.5);
  ball(stage, stand, 0xe9b7ba, [0, 0.07, 0], 0.66, 0.14, 0.38);
  for (const shell of [-2, -1, 0, 1, 2]) {
    ball(stage, stand, 0xf5d7c6, [0.23 * shell, 0.13 - 0.015 * shell * shell, 0.32], 0.1, 0.085, 0.06);
  }
  mergeStaticMeshes(stage, stand);
}

/** Hidden until the wave is won. */
export function makeReplayShell(stage: ActivityStage, { x, y, z }: Vector3Like): Group {
  const root = stage.faceCamera(stage.worldGroup(x, y, z));
  const fan = addGroup(root, 0, -1.2, 0.3);
  fan.scale.setScalar(0.74);
  stage.mesh(fan, 0xffce91, scallopHalf(true));
  tubeAlong(stage, fan, 0xffce91, scallopEdge(true), 0.07, 84, 6);
  for (const rib of scallopRibs(true, 5)) tubeAlong(stage, fan, 0xffe3ad, rib, 0.05, 10, 6);
  ball(stage, fan, 0xffce91, [0, 0.28, -0.6], 0.42, 0.2, 0.24);
  const arrow = addGroup(root, 0, -0.14, 0.3);
  arrow.rotation.z = -0.3;
  stage.mesh(arrow, 0x4e8b82, new TorusGeometry(0.31, 0.055, 8, 28, 1.6 * PI));
  const head = stage.cone(arrow, 0x4e8b82, 0.31, -0.05, 0, 0.14, 0.24);
  head.rotation.z = PI;
  mergeStaticMeshes(stage, root, [], clearColours(stage));
  root.visible = false;
  return root;
}
