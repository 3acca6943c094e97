// The mosaic's garden: trees behind, a paved court with a shed at either end, and shelves of potted flowers.

import type { Object3D } from 'three';
import { fruitTree } from '../../../../activities/kits/fruitTree';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { GROUND_Y } from '../layout';
import { clearPaint } from './farLand';
import { bush, hills, makerFlower } from './outdoors';
import { playhouse } from './playhouse';

const { floor } = Math;

const PLAYHOUSE = {
  wall: [3.4, 4, 3.04],
  roof: { radius: 2.8, height: 1.5, middle: 4.7, depth: 0.9 },
  window: [1.08, 1.72],
} as const;

export function mosaicGarden(kit: MeshKit, world: Object3D): void {
  for (const hill of hills(kit, world, [-13, 11])) hill.material = clearPaint(0x8cbd7a);
  for (let k = 0; k < 16; k++) tree(kit, world, 5.3 * ((k % 8) - 3.5) + 1.7, -18 - 13 * floor(k / 8), k);
  for (let k = 0; k < 14; k++) {
    const slab = kit.box(world, k % 2 ? 0xd9c8a4 : 0xcfbd98, 1.1 * (k - 6.5), 0, -5.5, 1, 0.12, 1.8, 0.05);
    slab.rotation.y = 0.05 * ((k % 3) - 1);
  }
  for (const side of SIDES) {
    shed(kit, world, 7 * side);
    shelf(kit, world, 6.4 * side);
  }
}

/** A tree. In the back row (from number 8 on) only the tops are seen, so a bush stands in for the whole tree. */
function tree(kit: MeshKit, world: Object3D, x: number, z: number, k: number): void {
  const place = kit.group(world, x, GROUND_Y, z);
  place.name = 'maker-garden-tree';
  const size = 1.25 + 0.08 * (k % 4);
  if (k < 8) fruitTree(kit, place, 0, 0, size);
  else bush(kit, place, [0, 2 * size, 0], 1.3 * size, k);
}

function shed(kit: MeshKit, world: Object3D, x: number): void {
  const group = kit.group(world, x, GROUND_Y, -10);
  group.name = 'maker-shed';
  const wall = x < 0 ? 0xf7d06f : 0x8ccdc6;
  kit.box(group, wall, 0, 2, 0, 3.45, 4, 3.04, 0.05);
  kit.cone(group, 0xe97c6c, 0, 4.7, 0, 2.8, 1.5).scale.z = 0.9;
  kit.box(group, 0x718f8c, 0, 1.1, 1.5, 1, 2.2, 0.12, 0.06);
  kit.sphere(group, 0xe7c67d, 0.34, 1.1, 1.58, 0.07);
  for (const side of SIDES) {
    kit.box(group, 0xf1e3c3, 1.08 * side, 2.2, 1.5, 0.66, 0.7, 0.08, 0.04);
    kit.box(group, 0xa9d0d6, 1.08 * side, 2.2, 1.54, 0.5, 0.54, 0.04, 0.02);
  }
  playhouse(kit, group, PLAYHOUSE);
}

function shelf(kit: MeshKit, world: Object3D, x: number): void {
  const group = kit.group(world, x, GROUND_Y, -3.3);
  group.name = 'maker-side-shelf';
  // The cat and the birds sit on the top board.
  for (const y of [0.45, 1.65, 3.165]) kit.box(group, 0xc09a70, 0, y, 0, 2.4, 0.13, 0.8, 0.04);
  for (const side of SIDES) kit.box(group, 0xaa8560, 1.15 * side, 1.65, 0, 0.13, 3.3, 0.75, 0.04);
  for (let k = 0; k < 6; k++) {
    const [px, py] = [0.72 * ((k % 3) - 1), k < 3 ? 0.52 : 1.72];
    kit.cylinder(group, 0xc98b67, px, py + 0.17, 0, 0.22, 0.16, 0.34);
    ball(kit, group, 0x7fa56e, [px, py + 0.46, 0], 0.24, 0.2, 0.22);
    makerFlower(kit, group, k + 1, [px, py + 0.4, 0.06], 0.3, 0.55);
  }
}
