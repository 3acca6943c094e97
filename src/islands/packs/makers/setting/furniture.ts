// What stands around in the workshops, by what is made there.

import type { Object3D } from 'three';
import { mixColours } from '../../../../world/kit/colours';
import { ball, rodBetween, tubeAlong, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { BENCH_Y } from '../layout';
import { makerColor } from '../pieces';

const { cos, floor, PI, sin } = Math;

const WOOD = 0xb98f66;
const LIGHT_WOOD = 0xd9b98d;
const CREAM = 0xf6ead0;
const CORD = 0xd8c39b;
const CLAY = 0xc98b67;
/** Duller than the work and its pieces, which have the same colours. */
const colour = (k: number, dull = 0.45) => mixColours(makerColor(k), 0xcbb79b, dull);
const TABLE_TOP = 1.33;

export function makerStudioFurniture(kit: MeshKit, world: Object3D, kind: MakerKind): void {
  FURNITURE[kind]?.(kit, world);
}

const FURNITURE: Partial<Record<MakerKind, (kit: MeshKit, world: Object3D) => void>> = {
  gears(kit, world) {
    const spanner = kit.group(world, 3.2, BENCH_Y + 0.06, 1.1);
    spanner.rotation.y = 0.6;
    kit.box(spanner, 0xd9604f, 0, 0, 0, 0.2, 0.08, 0.8, 0.03);
    for (const side of SIDES) {
      kit.torus(spanner, 0x8fa3ab, 0, 0, 0.52 * side, 0.15, 0.055).rotation.x = PI / 2;
      const nut = kit.cylinder(
        world,
        0xe3b04b,
        -3 + 0.2 * side,
        BENCH_Y + 0.08,
        1.1 + 0.3 * side,
        0.13,
        0.13,
        0.12,
      );
      nut.rotation.y = side;
    }
  },
  loom(kit, world) {
    for (const [x, z, k] of [
      [-3.3, 0.9, 2],
      [-2.8, 0.6, 3],
      [3.2, 0.8, 5],
    ])
      yarnBall(kit, world, x, BENCH_Y + 0.27, k, z);
    for (const side of SIDES) yarnRack(kit, world, 3.8 * side);
    kit.cylinder(world, WOOD, 0, 5.2, -6.55, 0.06, 0.06, 6.4).rotation.z = PI / 2;
    for (let k = 0; k < 5; k++) cloth(kit, world, 1.15 * (k - 2), 5.2, -6.5, k, 0.03);
  },
  pottery(kit, world) {
    for (const [x, z, size] of [
      [-3.1, 0.9, 0.42],
      [-2.75, 1.5, 0.26],
    ])
      ball(kit, world, 0xd08a62, [x, BENCH_Y + 0.5 * size, z], size, 0.7 * size, 0.9 * size);
    const sponge = kit.box(world, 0xf2cd6b, 3, BENCH_Y + 0.13, 0.9, 0.62, 0.24, 0.4, 0.1);
    sponge.rotation.y = 0.4;
    for (const [k, x] of [-3.1, -2.75].entries()) {
      rodBetween(kit, world, 0xc28c55, [x, BENCH_Y + 0.05, 2.1], [x + 0.2, BENCH_Y + 0.05, 2.8], 0.035);
      ball(kit, world, k ? 0x8fa3ab : 0xc28c55, [x - 0.03, BENCH_Y + 0.05, 2], 0.08, 0.03, 0.16);
    }
    for (const side of SIDES) {
      const top = table(kit, world, 3.8 * side);
      for (let k = 0; k < 3; k++) pot(kit, top, 0.68 * (k - 1), k + (side > 0 ? 1 : 0));
    }
    for (let k = 0; k < 12; k++) {
      const [row, column] = [floor(k / 6), k % 6];
      const shade = [0xc48a6d, 0xbb8064, 0xcb9476][(5 * k) % 3];
      kit.box(
        world,
        shade,
        1.12 * (column - 2.5) + 0.25 * row,
        0.62 + 0.36 * row,
        -6.68,
        1.06,
        0.32,
        0.12,
        0.04,
      );
    }
  },
  print(kit, world) {
    for (const [k, x, z] of [
      [0, -3.05, 1.1],
      [1, -2.5, 0.6],
      [2, 3, 0.5],
    ]) {
      const tin = kit.group(world, x, BENCH_Y, z);
      kit.cylinder(tin, 0x6f8790, 0, 0.15, 0, 0.26, 0.26, 0.3);
      kit.cylinder(tin, makerColor(k), 0, 0.31, 0, 0.22, 0.22, 0.03);
    }
    const roller = kit.group(world, -2.9, BENCH_Y + 0.13, 2.2);
    roller.rotation.y = 0.5;
    kit.cylinder(roller, makerColor(1), 0, 0, 0, 0.13, 0.13, 0.6).rotation.z = PI / 2;
    rodBetween(kit, roller, WOOD, [0, 0, 0.15], [0, 0.02, 0.7], 0.05);
    for (const side of SIDES) dryingRack(kit, table(kit, world, 3.8 * side));
  },
  dye(kit, world) {
    for (const side of SIDES) kit.cylinder(world, WOOD, 4 * side, 2.2, -5.4, 0.07, 0.1, 4.4);
    tubeAlong(
      kit,
      world,
      CORD,
      [
        [-4, 4.35, -5.4],
        [0, 4.22, -5.4],
        [4, 4.35, -5.4],
      ],
      0.025,
    );
    for (let k = 0; k < 6; k++) {
      cloth(kit, world, 1.15 * (k - 2.5), 4.25, -5.38, k, 0.04);
      for (const side of SIDES)
        kit.box(world, LIGHT_WOOD, 1.15 * (k - 2.5) + 0.28 * side, 4.26, -5.32, 0.05, 0.2, 0.08, 0.01);
    }
    const top = table(kit, world, -3.8, -2.5);
    for (let k = 0; k < 3; k++) {
      kit.cylinder(top, 0xf0dfbf, 0.7 * (k - 1), 0.2, 0, 0.27, 0.21, 0.4);
      kit.cylinder(top, colour(k), 0.7 * (k - 1), 0.39, 0, 0.23, 0.23, 0.04);
    }
  },
  mosaic(kit, world) {
    for (const side of SIDES) trellis(kit, world, 3.8 * side);
    for (let k = 0; k < 10; k++) {
      const angle = (k * PI) / 5;
      const stone = kit.cylinder(
        world,
        colour(k),
        3.3 * cos(angle),
        -0.02,
        -2 + 2.6 * sin(angle),
        0.3,
        0.34,
        0.08,
      );
      stone.scale.z = 0.8;
    }
  },
  musicbox(kit, world) {
    const blocks = table(kit, world, -3.8);
    for (let k = 0; k < 3; k++) {
      kit.box(blocks, colour(k), 0.68 * (k - 1), 0.25, 0, 0.5, 0.5, 0.5, 0.06);
      ball(kit, blocks, CREAM, [0.68 * (k - 1) - 0.04, 0.18, 0.26], 0.08, 0.06, 0.02);
      kit.box(blocks, CREAM, 0.68 * (k - 1) + 0.03, 0.29, 0.26, 0.03, 0.22, 0.02, 0.005);
    }
    const chimes = table(kit, world, 3.8);
    for (const side of SIDES) kit.cylinder(chimes, WOOD, 0.95 * side, 0.95, 0, 0.05, 0.06, 1.9);
    kit.cylinder(chimes, WOOD, 0, 1.88, 0, 0.05, 0.05, 2).rotation.z = PI / 2;
    for (let k = 0; k < 5; k++) chime(kit, chimes, 0.35 * (k - 2), 0.8 + 0.18 * k, k);
  },
};

/** Returns its top, to put things on. */
function table(kit: MeshKit, world: Object3D, x: number, z = -4.6, name = 'studio-table'): Object3D {
  const group = kit.group(world, x, 0, z);
  group.name = name;
  const board = kit.box(group, LIGHT_WOOD, 0, 1.25, 0, 2.3, 0.16, 1.2, 0.05);
  if (name === 'studio-yarn-rack') board.name = 'studio-yarn-shelf';
  for (const side of SIDES) kit.box(group, WOOD, 0.98 * side, 0.58, 0, 0.16, 1.17, 1, 0.04);
  return kit.group(group, 0, TABLE_TOP, 0);
}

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

/** Hangs from its own top, a little crooked. */
function cloth(
  kit: MeshKit,
  world: Object3D,
  x: number,
  y: number,
  z: number,
  k: number,
  tilt: number,
): void {
  const hanging = kit.group(world, x, y, z);
  hanging.name = 'studio-hanging-cloth';
  hanging.rotation.z = k % 2 ? tilt : -tilt;
  kit.box(hanging, colour(k, 0.45), 0, -0.62, 0, 0.85, 1.25, 0.06, 0.03);
  for (const y of [-0.35, -0.95]) kit.box(hanging, CREAM, 0, y, 0.025, 0.86, 0.08, 0.03, 0.01);
}

const POTS = [
  [
    [0.16, 0],
    [0.27, 0.18],
    [0.25, 0.4],
    [0.13, 0.55],
    [0.17, 0.64],
  ],
  [
    [0.19, 0],
    [0.24, 0.2],
    [0.28, 0.42],
    [0.26, 0.44],
    [0.2, 0.2],
  ],
  [
    [0.13, 0],
    [0.22, 0.14],
    [0.2, 0.34],
    [0.1, 0.62],
    [0.13, 0.78],
  ],
] as const;

function pot(kit: MeshKit, top: Object3D, x: number, k: number): void {
  turned(kit, top, k % 2 ? CLAY : colour(k + 1), POTS[k % POTS.length]).position.x = x;
}

function dryingRack(kit: MeshKit, top: Object3D): void {
  for (const side of SIDES) kit.cylinder(top, WOOD, 1.05 * side, 0.85, 0, 0.04, 0.05, 1.7);
  for (const [row, y] of [0.85, 1.62].entries()) {
    rodBetween(kit, top, CORD, [-1.05, y, 0], [1.05, y, 0], 0.018);
    for (let k = 0; k < 3; k++) {
      const x = 0.66 * (k - 1);
      kit.box(top, CREAM, x, y - 0.3, 0.02, 0.5, 0.56, 0.03, 0.01);
      ball(kit, top, colour(k + 3 * row), [x, y - 0.31, 0.04], 0.14, 0.14, 0.02);
      kit.box(top, WOOD, x, y, 0.03, 0.05, 0.13, 0.06, 0.01);
    }
  }
}

function trellis(kit: MeshKit, world: Object3D, x: number): void {
  const frame = kit.group(world, x, 0, -5);
  for (const side of SIDES) kit.box(frame, LIGHT_WOOD, 0.85 * side, 1.45, 0, 0.1, 3, 0.1, 0.03);
  for (const y of [0.5, 1.2, 1.9, 2.6]) kit.box(frame, LIGHT_WOOD, 0, y, 0.03, 1.8, 0.07, 0.06, 0.02);
  for (const px of [-0.3, 0.3]) kit.box(frame, LIGHT_WOOD, px, 1.45, -0.02, 0.07, 2.8, 0.06, 0.02);
  for (let k = 0; k < 10; k++) {
    const [px, py] = [0.75 * sin(2.1 * k), 0.45 + 0.24 * k];
    ball(kit, frame, k % 2 ? 0x7fa56e : 0x92b67e, [px, py, 0.08], 0.24, 0.17, 0.1);
    ball(kit, frame, colour(k), [px + 0.1, py + 0.06, 0.18], 0.1, 0.1, 0.06);
  }
}

/** Hangs from its own top. */
function chime(kit: MeshKit, parent: Object3D, x: number, length: number, k: number): void {
  const hanging = kit.group(parent, x, 1.86, 0);
  hanging.name = 'studio-chime';
  kit.cylinder(hanging, CORD, 0, -0.06, 0, 0.012, 0.012, 0.12);
  kit.cylinder(hanging, colour(k), 0, -0.12 - length / 2, 0, 0.055, 0.055, length);
}
