// The sun with its face, the cloud that the child moves away from it, and the clouds far behind.

import type { Group, Object3D } from 'three';
import { ball, type Point, rodBetween, tubeAlong } from '../../world/kit/drawn';
import { TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';

const { cos, sin } = Math;
const RAYS = 10;
const WHITE = 0xffffff;
const FACE = 0x8a5a2b;

interface SkyCloud {
  cloud: Group;
  homeX: number;
  phase: number;
}

/** Merges what hangs in the sky; it shines a little by itself, so that no side of it is grey. */
function bakeGlowing(stage: ActivityStage, group: Object3D, glow: number): void {
  mergeStaticMeshes(stage, group, [], paintedGlow(stage, glow));
  withoutShadows(group);
  group.traverse(part => {
    part.receiveShadow = false;
  });
}

export function makeSun(stage: ActivityStage, place: Point): Group {
  const sun = stage.worldGroup(...place);
  ball(stage, sun, 0xffd54f, [0, 0, 0], 0.82, 0.82, 0.2);
  for (let ray = 0; ray < RAYS; ray++) {
    const angle = ((ray + 0.5) * TAU) / RAYS;
    const point = (reach: number): Point => [reach * cos(angle), reach * sin(angle), -0.02];
    rodBetween(stage, sun, 0xffc23d, point(0.92), point(1.22), 0.075);
    ball(stage, sun, 0xffc23d, point(1.22), 0.075);
  }
  for (const side of [-1, 1]) {
    ball(stage, sun, FACE, [side * 0.25, 0.1, 0.19], 0.07, 0.1, 0.04);
    ball(stage, sun, WHITE, [side * 0.25 - 0.02, 0.14, 0.225], 0.025);
    ball(stage, sun, 0xffa65c, [side * 0.44, -0.12, 0.15], 0.1, 0.07, 0.04);
  }
  const smile: Point[] = [
    [-0.17, -0.12, 0.2],
    [0, -0.22, 0.21],
    [0.17, -0.12, 0.2],
  ];
  tubeAlong(stage, sun, FACE, smile, 0.03, 8, 6);
  bakeGlowing(stage, sun, 0x6b4a10);
  return sun;
}

export function makeCloud(stage: ActivityStage, place: Point, scale = 1): Group {
  const cloud = stage.worldGroup(...place);
  cloud.scale.setScalar(scale);
  ball(stage, cloud, WHITE, [-0.75, -0.1, 0], 0.72, 0.55, 0.45);
  ball(stage, cloud, WHITE, [0.05, 0.12, 0.05], 0.9, 0.78, 0.55);
  ball(stage, cloud, WHITE, [0.85, -0.1, 0], 0.68, 0.5, 0.42);
  bakeGlowing(stage, cloud, 0x606b72);
  return cloud;
}

export function skyClouds(stage: ActivityStage, landscape: boolean): SkyCloud[] {
  const lower = landscape ? 1.5 : 0;
  const places = [
    [1.4, 6.1, -32, 1.1],
    [8, 8.1, -40, 1.5],
    [-10, 7, -37, 1.3],
  ];
  return places.map(([x, y, z, scale], index) => ({
    cloud: makeCloud(stage, [x, y - lower, z], scale),
    homeX: x,
    phase: 2 * index,
  }));
}
