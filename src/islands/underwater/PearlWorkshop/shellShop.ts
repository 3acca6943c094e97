// The street where the pearl workshop stands: an arch of two great shells hung with pearls and lamps, coral gardens
// beside it, and shell houses further out.

import { type Group, MeshBasicMaterial, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { kelpPlant } from '../../../activities/bubblesImmersiveScene/plants';
import { ball, type Point, tubeAlong, turned } from '../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../world/kit/shapes';
import { BEAD_COLORS, coralSprig } from '../models/props';
import { reefGroup } from '../models/shapes';
import { plateCorals, reefRock, sandTrifle, scallopShell } from '../reef/growths';

const { PI, abs, sin } = Math;

const ARCH: readonly Point[] = [
  [-4, 3.5, 0],
  [-3, 5.5, 0],
  [0, 6.8, -0.4],
  [3, 5.5, 0],
  [4, 3.5, 0],
];
const PEARLS = [0xfdf3e0, ...BEAD_COLORS];
/** Where strings of pearls hang from the arch on either side, and how many pearls are on each. */
const STRINGS = [
  { x: 0.95, y: 6.15, pearls: 3 },
  { x: 1.6, y: 5.9, pearls: 5 },
  { x: 2.25, y: 5.55, pearls: 4 },
];
const LAMP = 0xffd27a;
const HOUSES = [
  { at: [-9.2, -0.1, -11], size: 1.5, colour: 0xf08f8f },
  { at: [8.4, -0.1, -13.5], size: 1.75, colour: 0xa79af0 },
  { at: [13, -0.1, -18], size: 1.6, colour: 0xf5c060 },
  { at: [-15, -0.1, -19], size: 2, colour: 0x6fcfb8 },
] as const;
const WINDOWS = [
  [0.5, 0.92, 0.68],
  [-0.1, 1.5, 0.52],
];
const KELP = [
  { at: [-7.2, 0, -6.4], height: 5.6 },
  { at: [7.6, 0, -7.4], height: 6.4 },
  { at: [-12.5, 0, -13], height: 7.5 },
  { at: [11.4, 0, -10], height: 6.2 },
] as const;

/** Starfish, grass and pebbles between the bench and the child: kind, x, z and size. */
const TRIFLES = [
  [0, -0.7, 4.9, 1.25],
  [2, 0.3, 5.3, 1],
  [3, 0.75, 4.6, 1.2],
  [1, 1.05, 5.2, 1.1],
  [1, -3.55, 3.2, 1.3],
  [3, -3.35, 4.4, 1.3],
  [0, 3.5, 3.4, 1.2],
  [2, 3.2, 4.7, 1.1],
  [1, 3.75, 1.2, 1.3],
  [2, -3.8, 1.3, 1.4],
] as const;

export function shellShop(stage: ActivityStage): void {
  const { root } = stage;
  const shop = reefGroup(root, 0, 0, -7.8);
  shop.name = 'shell-shop-arch';
  tubeAlong(stage, shop, 0xba8e85, ARCH, 0.6, 32, 12);
  for (const side of SIDES) {
    reefRock(stage, shop, 0x8e7e82, [4.2 * side, 1.9, -1.5], [1.5, 2.3, 1.7]);
    const shell = scallopShell(stage, shop, 0xc39687, 2.7, 5.9);
    shell.position.x = 3.5 * side;
    shell.rotation.y = -0.55 * side;
    for (const { x, y, pearls } of STRINGS) pearlString(stage, shop, [x * side, y, 0.3], pearls);
    lamp(stage, shop, [2.95 * side, 5.2, 0.9]);
    garden(stage, root, side);
  }
  for (const [kind, x, z, size] of TRIFLES) sandTrifle(stage, root, kind, [x, -0.06, z], 2 * x + z, size);
  for (const { at, size, colour } of HOUSES) shellHouse(stage, root, colour, at, size);
  for (const { at, height } of KELP) withoutShadows(kelpPlant(stage, root, at, height, at[0] < 0 ? 1 : -1));
}

function pearlString(stage: ActivityStage, parent: Object3D, [x, y, z]: Point, pearls: number): void {
  for (let pearl = 0; pearl < pearls; pearl++) {
    const size = pearl === pearls - 1 ? 0.19 : 0.13;
    const colour = PEARLS[(pearl + pearls) % PEARLS.length];
    withoutShadows(ball(stage, parent, colour, [x, y - 0.3 * pearl, z], size));
  }
}

/** A glowing ball under a cap, on a cord. */
function lamp(stage: ActivityStage, parent: Object3D, [x, y, z]: Point): void {
  const hanging = reefGroup(parent, x, y, z);
  const cord: Point[] = [
    [0, 0, -0.5],
    [0, -0.3, -0.1],
    [0, -0.9, 0],
  ];
  tubeAlong(stage, hanging, 0x6d5a5e, cord, 0.035, 6, 5);
  glow(ball(stage, hanging, LAMP, [0, -1.25, 0], 0.32, 0.36, 0.32));
  ball(stage, hanging, 0x8a6a52, [0, -0.95, 0], 0.24, 0.1, 0.24);
  ball(stage, hanging, 0x8a6a52, [0, -1.6, 0], 0.13, 0.07, 0.13);
  withoutShadows(hanging);
}

function glow(mesh: ReturnType<typeof ball>): void {
  mesh.material = new MeshBasicMaterial({ color: LAMP });
}

/** Corals of many kinds on a low rock, at the side of the workbench. */
function garden(stage: ActivityStage, root: Object3D, side: -1 | 1): void {
  const left = side < 0;
  const bed = reefGroup(root, 5 * side, 0, -3);
  const sprig = coralSprig(stage, bed, left ? 1 : 2);
  sprig.scale.setScalar(2.4);
  reefRock(stage, bed, 0x8b7f86, [0.3 * side, 0, 0], [1.9, 0.45, 1.3]);
  plateCorals(stage, bed, left ? 0xff9d6e : 0xf57fb4, [1.2 * side, 0.55, 0.5], side);
  const small = coralSprig(stage, bed, 0);
  small.position.set(-0.9 * side, 0.25, 0.7);
  small.scale.setScalar(1.1);
  for (const [x, z] of [
    [-1.5, 0.9],
    [-1.15, 1.25],
    [0.2, 1.35],
  ])
    ball(stage, bed, left ? 0xffc95e : 0x5fd6bd, [x * side, 0.08, z], 0.24, 0.2, 0.24);
}

/** A house in a turban shell, with a lit window. */
function shellHouse(stage: ActivityStage, root: Object3D, colour: number, [x, y, z]: Point, size: number) {
  const house: Group = reefGroup(root, x, y, z);
  house.scale.setScalar(size);
  house.rotation.set(0, -0.09 * x, 0.07 * Math.sign(x));
  const whorls = 4;
  for (let whorl = 0; whorl < whorls; whorl++) {
    const profile = [0, 0.25, 0.5, 0.75, 1].map((part): [number, number] => {
      const up = (whorl + part) / whorls;
      return [1.05 * (1 - up) ** 0.75 + 0.13 * sin(part * PI) * (1 - 0.6 * up), 2.5 * up ** 1.1];
    });
    turned(stage, house, whorl % 2 ? 0xf3dfc4 : colour, profile, 18);
  }
  ball(stage, house, 0x6b4a3c, [0, 0.32, 1.0], 0.3, 0.42, 0.16);
  for (const [wx, wy, wz] of WINDOWS) {
    ball(stage, house, 0x8a6a52, [wx, wy, wz - 0.03], 0.2, 0.2, 0.1);
    glow(ball(stage, house, LAMP, [wx, wy, wz], 0.14, 0.14, 0.12));
  }
  reefRock(stage, house, 0x8d8580, [0, -0.05, 0.2], [1.7, 0.22, 1.5]);
  if (abs(z) > 12) withoutShadows(house);
}
