// The weaver's workshop, full of yarn.

import type { Object3D } from 'three';
import { ball, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { BENCH_Y } from '../../layout';
import { makerColor } from '../../pieces';
import type { MakerDecor, Showpiece } from '../../setting/decor';
import { BRIGHT, CREAM, cloth, colour, LIGHT_WOOD, table, WOOD } from '../../setting/furniture';

const { PI } = Math;

function yarnRack(kit: MeshKit, world: Object3D, x: number): void {
  const top = table(kit, world, x, -4.6, 'studio-yarn-rack');
  for (const side of SIDES)
    kit.box(top, WOOD, 1.05 * side, 0.55, 0, 0.1, 1.1, 0.9, 0.03).name = 'studio-yarn-upright';
  kit.box(top, LIGHT_WOOD, 0, 0.72, 0, 2.1, 0.1, 0.9, 0.03).name = 'studio-yarn-shelf';
  for (const y of [0.12, 0.86])
    kit.box(top, CREAM, 0, y, 0.44, 2.1, 0.1, 0.05, 0.02).name = 'studio-yarn-retaining-rail';
  for (let k = 0; k < 6; k++) yarnBall(kit, top, 0.66 * ((k % 3) - 1), k < 3 ? 0.27 : 1.03, k);
}

function yarnBall(kit: MeshKit, parent: Object3D, x: number, y: number, k: number, z = 0): void {
  const yarn = kit.group(parent, x, y, z);
  yarn.name = 'studio-yarn-ball';
  ball(kit, yarn, colour(k), [0, 0, 0], 0.27);
  for (const turn of [0.5, 1.7, 2.8]) {
    const thread = kit.torus(yarn, CREAM, 0, 0, 0, 0.262, 0.014);
    thread.rotation.set(0.7 * turn, turn, 0);
  }
}

const rugs: Showpiece = (kit, place) => {
  for (const [k, x, y] of [
    [0, -0.38, 0.24],
    [1, 0.14, 0.24],
    [4, -0.12, 0.67],
  ]) {
    kit.cylinder(place, makerColor(k), x, y, 0, 0.25, 0.25, 0.8).rotation.x = PI / 2;
    for (const [radius, colour] of [
      [0.17, BRIGHT],
      [0.1, makerColor(k)],
    ])
      kit.cylinder(place, colour, x, y, 0.41 + 0.1 * (0.2 - radius), radius, radius, 0.02).rotation.x =
        PI / 2;
  }
};

const yarnBasket: Showpiece = (kit, place) => {
  const side = [
    [0, 0],
    [0.36, 0],
    [0.48, 0.42],
    [0.42, 0.42],
    [0, 0.2],
  ] as const;
  turned(kit, place, 0xc28c55, side, 16);
  for (const y of [0.14, 0.3]) kit.cylinder(place, 0xe0b277, 0, y, 0, 0.42 + y / 8, 0.38 + y / 6, 0.06);
  for (const [k, x, z] of [
    [0, -0.18, 0.1],
    [2, 0.2, 0.08],
    [3, 0, -0.16],
  ])
    ball(kit, place, makerColor(k), [x, 0.5, z], 0.22);
};

export const decor: MakerDecor = {
  wall: 0xe8b09c,
  mat: {
    hem: 0xf0dfb8,
    cloth: 0x8a6d94,
    draw({ halfWidth, depth, bar }) {
      for (let k = 0; k < 12; k++) {
        const z = depth * ((k + 0.5) / 12 - 0.5);
        bar([0xc98f5f, 0x7a5f86, 0xa98bb0, 0x6f9a9a][k % 4], 0, z, 2 * halfWidth, 0.2);
        for (const side of SIDES) bar(0xf0dfb8, (halfWidth + 0.24) * side, z, 0.3, 0.05);
      }
    },
  },
  stock(kit, item, colour) {
    kit.cylinder(item, colour, 0, 0.3, 0, 0.11, 0.25, 0.52);
    kit.cylinder(item, LIGHT_WOOD, 0, 0.04, 0, 0.27, 0.27, 0.07);
    kit.cylinder(item, LIGHT_WOOD, 0, 0.6, 0, 0.05, 0.05, 0.14);
  },
  showpieces: [rugs, yarnBasket],
  furnish(kit, world) {
    for (const [x, z, k] of [
      [-3.3, 0.9, 2],
      [-2.8, 0.6, 3],
      [3.2, 0.8, 5],
    ])
      yarnBall(kit, world, x, BENCH_Y + 0.27, k, z);
    for (const side of SIDES) yarnRack(kit, world, 3.8 * side);
    kit.cylinder(world, WOOD, 0, 5.2, -6.55, 0.06, 0.06, 6.4).rotation.z = PI / 2;
    for (let k = 0; k < 5; k++) cloth(kit, world, colour(k), 1.15 * (k - 2), 5.2, -6.5, k % 2 ? 0.03 : -0.03);
  },
};
