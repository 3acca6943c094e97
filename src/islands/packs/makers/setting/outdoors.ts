// Things that the outdoor pictures share: hills, clouds, hedges, leafy trees, flowers beside the bench, and a lawn.

import { type Mesh, type Object3D, PlaneGeometry, SphereGeometry } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { type FlowerKind, flower } from '../../../../activities/kits/flowers';
import { leafyCrown } from '../../../../activities/kits/fruitTree';
import { ball, type Point } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { GROUND_Y } from '../layout';
import { MAKER_COLORS, makerColor } from '../pieces';
import { clearPaint, cloudPaint } from './farLand';

const { floor, PI, round, sin } = Math;

/** For things that are small on the screen and need only few corners. */
const SMALL = { far: true };
const LEAVES = [0x5f9c5c, 0x6ba765, 0x77b06c];
const LAWN = { width: 120, stripe: 1.8, from: -80, to: 14, shades: [0x88b16c, 0x92bb79] };

/** Long hills in the distance, one for each x. */
export function hills(kit: MeshKit, world: Object3D, xs: readonly number[]): Mesh[] {
  return xs.map((x, i) => {
    const hill = ball(kit, world, i ? 0xa3c093 : 0x9bb98c, [x, 0.6, -25], 12, 3.2, 9);
    hill.castShadow = false;
    return hill;
  });
}

export function clouds(kit: MeshKit, world: Object3D): void {
  const white = cloudPaint();
  for (let k = 0; k < 6; k++) {
    const cloud = kit.group(world, 8 * (k - 2.5), 14 + 2 * (k % 2), -35);
    cloud.name = 'maker-cloud';
    cloud.scale.setScalar([1, 0.7, 1.15, 0.85][k % 4]);
    for (const [x, y, size] of [
      [-1.7, -0.15, 1.3],
      [0, 0.25, 1.9],
      [1.9, -0.1, 1.4],
    ]) {
      const puff = kit.mesh(cloud, 0xffffff, new SphereGeometry(1, 12, 7), x, y, 0);
      puff.scale.set(size, 0.55 * size, 0.7 * size);
      puff.material = white;
      puff.castShadow = false;
    }
  }
}

/** A small bush: three leafy balls that grow into each other. */
export function bush(kit: MeshKit, parent: Object3D, [x, y, z]: Point, size: number, k: number): void {
  for (const [dx, dy, dz, radius] of [
    [-0.95, 0.75, 0.2, 1],
    [0, 1.1, 0, 1.25],
    [1, 0.8, 0.15, 1.05],
  ]) {
    const at: Point = [x + dx * size, y + dy * size, z + dz * size];
    const colour = LEAVES[(k + round(dx) + 3) % 3];
    ball(kit, parent, colour, at, radius * size, 0.95 * radius * size, radius * size, SMALL);
  }
}

export function hedge(kit: MeshKit, world: Object3D, z: number, size: number): void {
  for (let k = 0; k < 11; k++)
    bush(kit, world, [3.4 * size * (k - 5), GROUND_Y, z + sin(2 * k)], size * (1 + 0.12 * sin(5 * k)), k);
}

/** A flower that looks at the child, in one of the makers' colours. */
export function makerFlower(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  stem: number,
  size = 0.6,
): void {
  const plant = kit.group(parent, x, y, z);
  plant.rotation.y = 0.25 * sin(9 * x + 4 * z);
  const kind = (colour % 3) as FlowerKind;
  withoutShadows(flower(kit, plant, kind, stem, size, { ...SMALL, colour: makerColor(colour) }));
}

/** Six mounds on either side of the bench and behind it. */
export function flowerClumps(kit: MeshKit, world: Object3D, height: number): void {
  for (let k = 0; k < 12; k++) {
    const clump = stands(kit.group(world, SIDES[k % 2] * (6 + (k % 3)), height, 3 - 2 * floor(k / 2)));
    bush(kit, clump, [0, -0.06, -0.1], 0.28 + 0.02 * (k % 4), k);
    if (k > 3) withoutShadows(clump);
    for (let j = 0; j < 3; j++)
      makerFlower(kit, clump, k + j, [0.42 * (j - 1), 0.05, 0.3 - 0.1 * (j % 2)], 0.62 + 0.16 * (j % 2));
  }
}

/** Gives the toy yard's trees a full crown and fruit. They are built as on the map, where they have few leaves. */
export function leafyTrees(kit: MeshKit, world: Object3D): void {
  for (const tree of world.children.filter(({ name }) => name === 'toy-yard-tree')) {
    const crown = kit.group(stands(tree));
    crown.scale.setScalar(0.74);
    crown.rotation.y = 0.3 * sin(5 * tree.position.x);
    leafyCrown(kit, crown);
    withoutShadows(crown);
  }
}

/** A lawn, mown in stripes that lead into the distance. */
export function lawn(kit: MeshKit, world: Object3D): void {
  const { width, stripe, from, to, shades } = LAWN;
  const paints = shades.map(clearPaint);
  const count = round(width / stripe);
  for (let k = 0; k < count; k++) {
    const strip = new PlaneGeometry(stripe, to - from).rotateX(-PI / 2);
    const x = (k - (count - 1) / 2) * stripe;
    const mown = kit.mesh(world, shades[k % 2], strip, x, GROUND_Y + 0.01, (from + to) / 2);
    mown.material = paints[k % 2];
    mown.castShadow = false;
  }
}

/** Flowers in front of the bench. They leave gaps for the mouse that comes out from under it. */
const FRONT_FLOWERS = [
  [-2.1, 6.6],
  [-1.75, 7.2],
  [-1.95, 7.7],
  [2.1, 6.5],
  [1.85, 7.05],
  [1.45, 7.4],
  [1.9, 7.6],
] as const;

/** Stepping stones, flowers and a ball in front of the bench, where tall screens show much of the lawn. */
export function frontLawn(kit: MeshKit, world: Object3D): void {
  for (let k = 0; k < 5; k++) {
    const at: Point = [0.6 - 0.32 * k, -0.03, 6.2 + 0.75 * k];
    const stone = kit.cylinder(world, [0xd9cdb0, 0xcfc2a3][k % 2], ...at, 0.3, 0.34, 0.08);
    stone.scale.z = 0.8;
  }
  FRONT_FLOWERS.forEach(([x, z], k) => {
    makerFlower(kit, world, k, [x, GROUND_Y, z], 0.45 + 0.1 * (k % 3), 0.62);
  });
  for (const side of SIDES) bush(kit, world, [2.55 * side, GROUND_Y - 0.1, 6], 0.34, side + 1);
  ball(kit, world, MAKER_COLORS[0], [-0.85, 0.27, 6.7], 0.32);
  const stripe = kit.torus(world, 0xfff0c4, -0.85, 0.27, 6.7, 0.3, 0.045);
  stripe.rotation.set(0.5, 0.4, 0);
}
