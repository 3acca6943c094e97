// A leafy tree full of fruit, for gardens and orchards.

import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type MeshMaker, type Point, taperedRod } from '../../world/kit/drawn';
import { TAU } from '../../world/kit/shapes';

const { cos, sin } = Math;
const BARK = 0x9a7150;
const CROWN = [0x6fb06a, 0x7fbd72, 0x8cc87a, 0x66a565];
/** Rings of leafy balls from the bottom up: how many, how far out, how high, how large. */
const RINGS = [
  [6, 1, 2.45, 0.72],
  [5, 0.72, 3.2, 0.72],
  [3, 0.32, 3.85, 0.66],
] as const;
const BACK = -0.7;
const APPLES = [
  [-0.75, 2.35, 1.32],
  [0.5, 2.75, 1.42],
  [1.3, 2.5, 0.95],
  [-0.25, 3.4, 1.3],
] as const;

export function fruitTree(maker: MeshMaker, parent: Object3D, x: number, z: number, scale = 1): void {
  const group = addGroup(parent, x, 0, z);
  group.scale.setScalar(scale);
  group.rotation.y = 0.15 * sin(x);
  taperedRod(maker, group, BARK, [0, -0.1, 0], [0.04, 2.3, 0], 0.3, 0.2);
  for (let root = 0; root < 4; root++) {
    const angle = root * 1.6 + 0.4;
    const end: Point = [0.55 * cos(angle), -0.03, 0.55 * sin(angle)];
    taperedRod(maker, group, BARK, [0.1 * cos(angle), 0.3, 0.1 * sin(angle)], end, 0.14, 0.05);
  }
  for (const [bx, by, bz] of [
    [-0.8, 2.5, 0.2],
    [0.85, 2.55, 0.1],
    [0.1, 2.7, 0.7],
  ]) {
    taperedRod(maker, group, BARK, [0, 1.45, 0], [bx, by, bz], 0.13, 0.07);
  }
  leafyCrown(maker, group);
}

/**
 * Only the leaves and fruit, for a trunk that forks some 2.4 above its parent's origin. The back is left out, since
 * nobody sees it.
 */
export function leafyCrown(maker: MeshMaker, group: Object3D): void {
  RINGS.forEach(([count, reach, height, radius], ring) => {
    for (let index = 0; index < count; index++) {
      const angle = ((index + 0.5 * ring) * TAU) / count;
      if (sin(angle) < BACK) continue;
      const at: Point = [reach * cos(angle), height + 0.12 * sin(3 * index + ring), reach * sin(angle)];
      const colour = CROWN[(index + ring + (at[0] < 0 ? 1 : 0)) % CROWN.length];
      ball(maker, group, colour, at, radius, radius * 0.9, radius, { far: true });
    }
  });
  for (const at of APPLES) {
    ball(maker, group, 0xf0914d, at, 0.16, 0.15, 0.16, { far: true });
    ball(maker, group, 0x6a9a4a, [at[0] + 0.06, at[1] + 0.16, at[2]], 0.08, 0.03, 0.05, { far: true });
  }
}
