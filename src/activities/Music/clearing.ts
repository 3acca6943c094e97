// The forest clearing round the piano: lawn and hills, the round floor with its stones, trees, flowers, the two logs
// and the bench. Critters sit on logs and bench: who moves those moves the critters' places too.

import { CircleGeometry, type Mesh, type Object3D, RingGeometry, SphereGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, plank, taperedRod, turned } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { WORKSHOP_PALETTE } from './palette';

const { cos, sin, PI } = Math;
const GRASS = 0x739c57;
const MEADOW = [0x7ba55c, 0x6e9853, 0x82ab62];
const HILLS = [0x7fab6c, 0x88b274];
const FLOOR = { x: 0, z: 4.8, radius: 7.2, colour: 0xe0cfac, boards: [0xe4d4b3, 0xdbc9a4, 0xd5c39d] };
const STONES = { count: 23, colours: [0xc9c2b2, 0xb5b0a4] };
const BARK = [0x8d6a4d, 0x9a7556];
const CROWNS = [0x6fa965, 0x7cb571, 0x88bf7a, 0x659f5d];
const LEAVES = [0x5f9a4c, 0x74ad5b, 0x86bb69];
const WOOD = { log: 0xa07552, cut: 0xe3c39a, bench: 0xb98a62 };
const CREAM = 0xfff4dc;
/** The golden angle. Things that are spread by it never stand in rows. */
const SPREAD_ANGLE = 2.39;

/** Each tree's x, z and size, from the front to the back. */
const TREES = [
  [-13.5, 1.5, 1],
  [13.8, 0.5, 1.05],
  [-16.5, -4.5, 1.25],
  [16.8, -5, 1.2],
  [-12.4, -9.5, 1.1],
  [12.6, -10, 1.15],
  [-20.5, -11, 1.45],
  [21, -12, 1.4],
  [-15, -17, 1.35],
  [15.5, -18, 1.45],
  [-25, -20, 1.6],
  [25.5, -21, 1.65],
  [-8.5, -21, 1.3],
  [8.8, -22, 1.35],
  [-32, -13, 1.7],
] as const;

export function makeClearing(stage: ActivityStage, ground: Object3D): void {
  land(stage, ground);
  floor(stage, ground);
  for (const [index, [x, z, size]] of TREES.entries()) forestTree(stage, ground, x, z, size, index);
  plants(stage, ground);
  for (const side of SIDES) flowerLog(stage, ground, side);
  bench(stage, ground);
}

/** A ball with few corners, for leaves in their hundreds. */
function rough(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  at: Point,
  radii: Point,
  corners: number,
): Mesh {
  const mesh = stage.mesh(parent, colour, new SphereGeometry(1, corners, corners - 3), ...at);
  mesh.scale.set(...radii);
  return mesh;
}

function disc(stage: ActivityStage, parent: Object3D, colour: number, [x, y, z]: Point, radius: number) {
  const mesh = stage.mesh(parent, colour, new CircleGeometry(radius, 48).rotateX(-PI / 2), x, y, z);
  mesh.castShadow = false;
  return mesh;
}

function land(stage: ActivityStage, ground: Object3D): void {
  disc(stage, ground, GRASS, [0, -0.06, 0], 150);
  // Light and dark grass, so that the lawn is not one flat colour.
  for (let patch = 0; patch < 22; patch++) {
    const angle = SPREAD_ANGLE * patch;
    const reach = 9 + 1.25 * patch;
    const meadow = disc(stage, ground, MEADOW[patch % 3], [0, 0, 0], 1);
    meadow.position.set(reach * cos(angle), -0.05 + 0.001 * patch, reach * sin(angle) - 4);
    meadow.scale.set(2.2 + 0.16 * patch, 1, 1.3 + 0.07 * patch);
  }
  const far = addGroup(ground);
  ball(stage, far, MEADOW[0], [0, -1.06, -3], 17, 1.05, 14);
  for (const [index, side] of SIDES.entries()) {
    ball(stage, far, HILLS[index], [31 * side, -3, -46], 30, 13 + index, 16);
  }
  withoutShadows(far);
}

/** Boards in rings, as a dance floor has them, with a border of stones. */
function floor(stage: ActivityStage, ground: Object3D): void {
  const { x, z, radius, colour, boards } = FLOOR;
  const plate = turned(
    stage,
    ground,
    colour,
    [
      [radius, -0.05],
      [radius, 0.06],
      [radius - 0.08, 0.1],
      [0, 0.1],
    ],
    48,
  );
  plate.position.set(x, 0, z);
  const rings = 5;
  for (let ring = 0; ring < rings; ring++) {
    const [from, to] = [ring, ring + 1].map(step => 1.1 + (step * (radius - 1.5)) / rings);
    const count = 7 + 4 * ring;
    for (let board = 0; board < count; board++) {
      const width = TAU / count;
      const shape = new RingGeometry(from, to - 0.05, 4, 1, board * width + 0.3 * ring, width - 0.05 / to);
      const mesh = stage.mesh(ground, boards[(board + ring) % 3], shape.rotateX(-PI / 2), x, 0.105, z);
      mesh.castShadow = false;
    }
  }
  for (let stone = 0; stone < STONES.count; stone++) {
    const angle = (TAU * stone) / STONES.count;
    const size = 0.5 + 0.09 * sin(5 * stone);
    const at: Point = [x + (radius + 0.3) * cos(angle), 0.04, z + (radius + 0.3) * sin(angle)];
    const mesh = ball(stage, ground, STONES.colours[stone % 2], at, size, 0.24, size * 0.8, { far: true });
    mesh.rotation.y = -angle + PI / 2 + 0.2 * sin(3 * stone);
  }
  for (let step = 0; step < 6; step++) {
    const at: Point = [0.35 * sin(2.1 * step), 0.02, -3.1 - 0.62 * step];
    ball(stage, ground, STONES.colours[step % 2], at, 0.62 - 0.03 * step, 0.1, 0.27, { far: true });
  }
}

function forestTree(
  stage: ActivityStage,
  ground: Object3D,
  x: number,
  z: number,
  size: number,
  index: number,
): void {
  const tree = addGroup(ground, x, 0, z);
  tree.scale.setScalar(size);
  tree.rotation.y = 1.3 * index;
  taperedRod(stage, tree, BARK[index % 2], [0, -0.2, 0], [0.1, 4.6, 0], 0.55, 0.34);
  const crowns = [
    [-1.05, 4.9, 0.3, 1.75],
    [1.1, 5.2, -0.2, 1.6],
    [0.05, 6.7, 0, 1.65],
  ] as const;
  crowns.forEach(([cx, cy, cz, radius], crown) => {
    const middle = CROWNS[(index + crown) % 4];
    ball(stage, tree, middle, [cx, cy, cz], radius, radius * 0.9, radius, { far: true });
    for (let puff = 0; puff < 5; puff++) {
      const angle = (TAU * puff) / 5 + crown;
      const at: Point = [
        cx + radius * 0.72 * cos(angle),
        cy + radius * (0.05 + 0.3 * sin(2 * puff + crown)),
        cz + radius * 0.72 * sin(angle),
      ];
      const colour = CROWNS[(index + crown + 1 + (puff % 2)) % 4];
      rough(stage, tree, colour, at, [radius * 0.5, radius * 0.45, radius * 0.5], 9);
    }
  });
  if (z < -8) withoutShadows(tree);
}

/** Small plants around the floor. They leave the way to the piano open. */
function plants(stage: ActivityStage, ground: Object3D): void {
  for (let index = 0; index < 30; index++) {
    const angle = SPREAD_ANGLE * index;
    const reach = 8.6 + (2.5 * ((index * 7) % 30)) / 29;
    const [x, z] = [reach * cos(angle), 4 + reach * sin(angle)];
    if (Math.abs(x) < 4 && z > 7) continue;
    const plant = addGroup(ground, x, 0, z);
    plant.rotation.y = 2 * index;
    plant.scale.setScalar(0.85 + 0.3 * ((index * 5) % 7) * 0.17);
    tuft(stage, plant, index);
    if (index % 3 !== 0) continue;
    const colour = WORKSHOP_PALETTE[(index / 3) % 5];
    for (let bloom = 0; bloom < 3; bloom++) {
      const turn = (TAU * bloom) / 3 + index;
      const height = 0.85 + 0.16 * bloom;
      flower(stage, plant, colour, [0.32 * cos(turn), 0, 0.32 * sin(turn)], height, 1 - 0.08 * bloom);
    }
  }
}

function tuft(stage: ActivityStage, plant: Object3D, index: number): void {
  for (let leaf = 0; leaf < 7; leaf++) {
    const angle = (TAU * leaf) / 7 + 0.4 * sin(leaf + index);
    const lean = leaf === 0 ? 0.05 : 0.62;
    const holder = addGroup(plant);
    holder.rotation.set(0, angle, 0);
    const at: Point = [0, 0.34, 0.16 + 0.3 * lean];
    const blade = rough(stage, holder, LEAVES[(leaf + index) % 3], at, [0.13, 0.42, 0.06], 6);
    blade.rotation.x = lean;
  }
}

/** Five petals round a golden heart, turned up to the child. */
export function flower(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  height: number,
  size = 1,
): void {
  taperedRod(stage, parent, LEAVES[0], [x, y - 0.05, z], [x, y + height, z], 0.035 * size, 0.025 * size);
  const head = addGroup(parent, x, y + height, z);
  head.scale.setScalar(size);
  // The blossom faces the front even if its parent is turned.
  head.rotation.set(-0.5, -parent.rotation.y, 0, 'YXZ');
  for (let petal = 0; petal < 5; petal++) {
    const angle = (TAU * petal) / 5 + PI / 2;
    const at: Point = [0.14 * cos(angle), 0.14 * sin(angle), 0];
    const leaf = ball(stage, head, colour, at, 0.12, 0.095, 0.05, { far: true });
    leaf.rotation.z = angle;
  }
  ball(stage, head, 0xf7c95c, [0, 0, 0.04], 0.075, 0.075, 0.05, { far: true });
}

/** Ladybirds sit on the mushrooms: their tops must be 1.77 high. */
function flowerLog(stage: ActivityStage, ground: Object3D, side: number): void {
  const log = addGroup(ground, 7.6 * side, 0.8, 5.6);
  const half = 1.25;
  const radius = 0.5;
  taperedRod(stage, log, WOOD.log, [-half, 0, 0], [half, 0, 0], radius);
  for (const end of SIDES) {
    const cut = ball(stage, log, WOOD.cut, [half * end, 0, 0], 0.05, radius * 0.98, radius * 0.98);
    cut.castShadow = false;
    ball(stage, log, WOOD.log, [half * end + 0.035 * end, 0, 0], 0.03, 0.24, 0.24);
    ball(stage, log, WOOD.cut, [half * end + 0.05 * end, 0, 0], 0.03, 0.15, 0.15);
    // It lies on two stones.
    ball(stage, log, STONES.colours[0], [0.75 * end, -0.6, 0], 0.42, 0.24, 0.5, { far: true });
  }
  for (const [index, x] of [-0.65, 0, 0.65].entries()) {
    taperedRod(stage, log, CREAM, [x, 0.4, 0], [x, 0.75, 0], 0.1, 0.08);
    ball(stage, log, [0xd9776a, 0xe0966b, 0xd9776a][index], [x, 0.7, 0], 0.27);
    for (const dot of [0.4, 2, 3.6]) {
      const at: Point = [x + 0.18 * cos(dot), 0.87, 0.18 * sin(dot)];
      ball(stage, log, CREAM, at, 0.05, 0.035, 0.05, { far: true });
    }
    const colour = WORKSHOP_PALETTE[(index + (side < 0 ? 0 : 2)) % 5];
    flower(stage, log, colour, [x + 0.32, 0.25, 0.36], 0.5 + 0.1 * index, 0.95);
  }
}

/** Owls and ladybirds sit on the bench: its top must be 1.175 high. */
function bench(stage: ActivityStage, ground: Object3D): void {
  const seat = addGroup(ground, 0, 0, 11.4);
  plank(stage, seat, WOOD.bench, [0, 1.065, 0], [5.6, 0.22, 1.15], 0.08);
  for (const side of SIDES) {
    plank(stage, seat, WOOD.log, [2.1 * side, 0.48, 0], [0.34, 0.96, 0.85], 0.07);
  }
  taperedRod(stage, seat, WOOD.log, [-2.1, 0.45, 0], [2.1, 0.45, 0], 0.09);
}
