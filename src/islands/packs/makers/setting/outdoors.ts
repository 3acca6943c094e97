// The land around the works that stand under the open sky: hills and clouds far off, flowers beside the bench, and the
// mosaic's garden.

import type { Object3D } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { GROUND_Y } from '../layout';
import { MAKER_COLORS } from '../pieces';

const { floor } = Math;

/** On the screen, so that it does with few corners. */
const SMALL = { far: true };

/** Two long ones, on either side. */
export function hills(kit: MeshKit, world: Object3D, xs: readonly number[]): void {
  xs.forEach((x, i) => {
    ball(kit, world, i ? 0xa3c093 : 0x9bb98c, [x, 0.6, -25], 12, 3.2, 9).castShadow = false;
  });
}

export function clouds(kit: MeshKit, world: Object3D): void {
  for (let k = 0; k < 6; k++) {
    const cloud = kit.group(world, 8 * (k - 2.5), 14 + 2 * (k % 2), -35);
    cloud.name = 'maker-cloud';
    for (const [x, y, size] of [
      [-1.7, -0.15, 1.3],
      [0, 0.25, 1.9],
      [1.9, -0.1, 1.4],
    ]) {
      ball(kit, cloud, 0xf7f4e8, [x, y, 0], size, 0.55 * size, 0.7 * size, { far: true }).castShadow = false;
    }
  }
}

/** Six mounds on either side of the bench and behind it. */
export function flowerClumps(kit: MeshKit, world: Object3D, height: number): void {
  for (let k = 0; k < 12; k++) {
    const clump = kit.group(world, SIDES[k % 2] * (6 + (k % 3)), height, 3 - 2 * floor(k / 2));
    const size = 0.9 + 0.08 * (k % 4);
    const green = k % 3 ? 0x7fa56e : 0x8db077;
    ball(kit, clump, green, [0, 0.14, 0], 0.62 * size, 0.36 * size, 0.5 * size, SMALL);
    for (let j = 0; j < 3; j++) {
      const x = 0.34 * (j - 1);
      const [z, y] = [0.22 - 0.1 * (j % 2), 0.6 + 0.14 * (j % 2)];
      rodBetween(kit, clump, 0x6f9662, [0.6 * x, 0.2, 0.1], [x, y, z], 0.02);
      blossom(kit, clump, MAKER_COLORS[(k + j) % MAKER_COLORS.length], x, y, z);
    }
  }
}

function blossom(kit: MeshKit, parent: Object3D, colour: number, x: number, y: number, z: number): void {
  ball(kit, parent, colour, [x, y, z], 0.15, 0.12, 0.13, SMALL);
  ball(kit, parent, 0xfff0c4, [x, y + 0.05, z + 0.09], 0.06, 0.06, 0.06, SMALL).castShadow = false;
}

/** Trees behind, a paved way with a shed at either end, and shelves of potted flowers beside the bench. */
export function mosaicGarden(kit: MeshKit, world: Object3D): void {
  hills(kit, world, [-13, 11]);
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

/** With darker and lighter patches; the yard's lies under the bench, too, where the garden has sand. */
export function lawn(kit: MeshKit, world: Object3D, underBench: boolean): void {
  const grass = (shade: number, x: number, z: number, width: number, depth: number, layer: number) => {
    const patch = kit.cylinder(world, shade, x, GROUND_Y + 0.008 * layer, z, 0.985, 1, 0.03);
    patch.scale.set(width, 1, depth);
    patch.castShadow = false;
  };
  if (underBench) grass(0x9cc283, 0, 2, 40, 20, 1);
  grass(0x9dc088, 0, -38, 60, 31.5, 1);
  for (const side of SIDES) {
    grass(0x9dc088, 12.5 * side, -1, 7.5, 9, 2);
    grass(0x8db67a, 10 * side, -12, 3.4, 2, 3);
    grass(0xabcb91, 4.5 * side, -15, 3.8, 2.2, 4);
    grass(0x8db67a, 9.5 * side, 1, 2, 2.6, 5);
  }
}

/** In front of the bench, where a tall screen shows much of the lawn: stepping stones, daisies and a ball. */
export function frontLawn(kit: MeshKit, world: Object3D): void {
  for (let k = 0; k < 5; k++) {
    const stone = kit.cylinder(
      world,
      [0xd9cdb0, 0xcfc2a3][k % 2],
      0.9 - 0.32 * k,
      -0.03,
      6.2 + 0.75 * k,
      0.3,
      0.34,
      0.08,
    );
    stone.scale.z = 0.8;
  }
  for (const [x, z, size] of DAISIES) {
    ball(kit, world, 0x8db077, [x, GROUND_Y, z], 0.32 * size, 0.12 * size, 0.26 * size, SMALL);
    for (let k = 0; k < 3; k++)
      blossom(kit, world, 0xfaf3e3, x + 0.2 * (k - 1), 0.08 + 0.07 * (k % 2), z + 0.05 * k);
  }
  ball(kit, world, MAKER_COLORS[0], [-1.35, 0.27, 6.9], 0.32);
  const stripe = kit.torus(world, 0xfff0c4, -1.35, 0.27, 6.9, 0.3, 0.045);
  stripe.rotation.set(0.5, 0.4, 0);
}

const DAISIES = [
  [1.75, 6.6, 1],
  [-0.55, 6.4, 0.8],
  [1.2, 8.1, 1.2],
  [-1.7, 8, 1.1],
] as const;

function tree(kit: MeshKit, world: Object3D, x: number, z: number, k: number): void {
  const group = kit.group(world, x, GROUND_Y, z);
  group.name = 'maker-garden-tree';
  group.scale.setScalar(0.92 + 0.06 * (k % 4));
  kit.cylinder(group, 0x957556, 0, 2, 0, 0.2, 0.34, 4);
  ball(kit, group, k % 3 ? 0x86ab78 : 0x93b781, [0, 4.5, 0], 1.7, 1.45, 1.5);
  ball(kit, group, 0xa2c18b, [0.5, 5.5, 0.2], 1.15, 1, 1.05);
}

function shed(kit: MeshKit, world: Object3D, x: number): void {
  const group = kit.group(world, x, GROUND_Y, -10);
  group.name = 'maker-shed';
  const wall = x < 0 ? 0xcdb18f : 0xa9bfae;
  kit.box(group, wall, 0, 2, 0, 3.4, 4, 3, 0.15);
  kit.cone(group, 0xb97f66, 0, 4.7, 0, 2.8, 1.5).scale.z = 0.9;
  kit.box(group, 0x718f8c, 0, 1.1, 1.5, 1, 2.2, 0.12, 0.06);
  kit.sphere(group, 0xe7c67d, 0.34, 1.1, 1.58, 0.07);
  for (const side of SIDES) {
    kit.box(group, 0xf1e3c3, 1.08 * side, 2.2, 1.5, 0.66, 0.7, 0.08, 0.04);
    kit.box(group, 0xa9d0d6, 1.08 * side, 2.2, 1.54, 0.5, 0.54, 0.04, 0.02);
  }
}

function shelf(kit: MeshKit, world: Object3D, x: number): void {
  const group = kit.group(world, x, GROUND_Y, -3.3);
  group.name = 'maker-side-shelf';
  for (const y of [0.45, 1.65, 2.85]) kit.box(group, 0xc09a70, 0, y, 0, 2.4, 0.13, 0.8, 0.04);
  for (const side of SIDES) kit.box(group, 0xaa8560, 1.15 * side, 1.5, 0, 0.13, 3, 0.75, 0.04);
  for (let k = 0; k < 6; k++) {
    const [px, py] = [0.72 * ((k % 3) - 1), k < 3 ? 0.52 : 1.72];
    const colour = MAKER_COLORS[(k + 1) % MAKER_COLORS.length];
    kit.cylinder(group, 0xc98b67, px, py + 0.17, 0, 0.22, 0.16, 0.34);
    ball(kit, group, 0x7fa56e, [px, py + 0.46, 0], 0.24, 0.2, 0.22);
    blossom(kit, group, colour, px, py + 0.68, 0.06);
  }
}
