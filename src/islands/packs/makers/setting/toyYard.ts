// The toy yard behind the works of Toybox Town: a path, a fence, a playhouse, and each game's own things. Animals find
// their places in it by the names of things.

import type { Group, Object3D } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball, type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { type Spot, toyYardTree } from '../map/grounds';
import { decorOf } from './decor';
import { clearPaint } from './farLand';
import { makerFlower } from './outdoors';
import { playhouse } from './playhouse';
import { SLATE, YARD_CREAM, YARD_WOOD } from './yardColours';

const { atan2, cos, PI, sin } = Math;

const FAR = { far: true };

const PATH: readonly Spot[] = [
  [-17, -11],
  [-8, -7],
  [-3, -8],
  [3, -10],
  [10, -8],
  [18, -15],
];
const TREES = [
  [-5.5, -6, 1],
  [5.8, -7, 1.1],
  [-10, -11, 1.3],
  [10, -12, 1.2],
  [-4, -18, 1.4],
  [3, -20, 1.7],
  [14, -20, 1.4],
] as const;
const FLOWERS: readonly Spot[] = [
  [-3.9, -5],
  [4.2, -5.4],
  [-7.5, -9],
  [7.5, -10],
  [-1.8, -13],
  [2.7, -12],
];
const BENCHES: readonly Spot[] = [
  [-4.1, -9],
  [4.8, -12],
];
const PLAYHOUSE = {
  wall: [2.8, 2.4, 2],
  roof: { radius: 2.05, height: 1, middle: 2.75, depth: 0.8 },
  window: [0.88, 1.03],
} as const;

export function toyYardBackdrop(kit: MeshKit, parent: Object3D, kind: MakerKind): void {
  for (const [x, z, width, height, depth] of [
    [-17, -46, 24, 4, 10],
    [20, -52, 30, 6, 14],
  ]) {
    const hill = kit.sphere(parent, 0x9bb99a, x, -0.05, z, width, height, depth);
    hill.name = 'toy-yard-distant-hill';
    hill.material = clearPaint(0x9bb99a);
  }
  const way = PATH.map(([x, z]): Point => [x, 0, z]);
  const path = tubeAlong(kit, parent, 0xd6bd94, way, 0.7, 48, 8);
  path.scale.y = 0.05;
  path.position.y = -0.03;
  path.castShadow = false;
  fence(kit, parent);
  for (const [x, z, scale] of TREES) toyYardTree(kit, parent, x, z, scale);
  for (const spot of FLOWERS) flowers(kit, parent, spot);
  for (const spot of BENCHES) bench(kit, parent, spot);
  const { playhousePaint = 0xb9c4a1, extras } = decorOf(kind);
  playhouse(kit, toyYardShelter(kit, parent, -6.7, -12, playhousePaint), PLAYHOUSE);
  extras?.(kit, parent);
  crates(kit, parent);
}

function fence(kit: MeshKit, parent: Object3D): void {
  for (let t = 0; t < 15; t++) {
    const [x, z] = [1.7 * (t - 7), -15 + sin(0.6 * t)];
    kit.box(parent, YARD_WOOD, x, 0.65, z, 0.12, 1.4, 0.13, 0.04).name = 'toy-yard-fence';
    if (t === 14) return;
    const lean = atan2(z - (-15 + sin(0.6 * (t + 1))), 1.7);
    for (const [y, name] of [
      [0.5, 'toy-yard-fence'],
      [1.05, 'toy-yard-fence-top'],
    ] as const) {
      const rail = kit.box(parent, 0xe6d2a9, x + 0.85, y, z - 0.85 * Math.tan(lean), 1.8, 0.12, 0.1, 0.03);
      rail.name = name;
      rail.rotation.y = lean;
    }
  }
}

function flowers(kit: MeshKit, parent: Object3D, [x, z]: Spot): void {
  const clump = stands(kit.group(parent, x, 0, z));
  ball(kit, clump, 0x89a975, [0, 0, 0], 0.9, 0.2, 0.65, FAR);
  for (let r = 0; r < 5; r++)
    makerFlower(kit, clump, r, [0.6 * sin(2.4 * r), 0, 0.4 * cos(2.4 * r)], 0.5 + 0.08 * (r % 3), 0.7);
}

function bench(kit: MeshKit, parent: Object3D, [x, z]: Spot): void {
  const seat = stands(kit.group(parent, x, 0, z));
  seat.name = 'toy-yard-bench';
  kit.box(seat, YARD_WOOD, 0, 0.65, 0, 1.65, 0.15, 0.6, 0.05);
  kit.box(seat, YARD_CREAM, 0, 1.1, -0.25, 1.65, 0.6, 0.11, 0.05);
  for (const side of SIDES) kit.box(seat, YARD_WOOD, 0.65 * side, 0.28, 0, 0.14, 0.66, 0.5, 0.04);
}

function toyYardShelter(kit: MeshKit, parent: Object3D, x: number, z: number, colour: number): Group {
  const shelter = kit.group(parent, x, 0, z);
  shelter.name = 'toy-yard-shelter';
  kit.box(shelter, colour, 0, 1.2, 0, 2.8, 2.4, 2, 0.12);
  kit.box(shelter, SLATE, 0, 0.925, 1.04, 0.75, 1.85, 0.1, 0.05);
  for (const side of SIDES) {
    kit.box(shelter, YARD_CREAM, 0.88 * side, 1.5, 1.02, 0.62, 0.75, 0.1, 0.04);
    kit.box(shelter, 0xa0c9d0, 0.88 * side, 1.5, 1.07, 0.46, 0.59, 0.06, 0.02);
    kit.cylinder(shelter, YARD_WOOD, 1.4 * side, 1.06, 2.15, 0.07, 0.09, 2.12);
  }
  kit.cone(shelter, 0xc78f77, 0, 2.75, 0, 2.05, 1).scale.z = 0.8;
  kit.box(shelter, YARD_CREAM, 0, 2.2, 1.65, 3.2, 0.16, 1.4, 0.06);
  return shelter;
}

/** A plank on two crates. The gap between them, which faces the viewer, is a mouse hole. */
function crates(kit: MeshKit, parent: Object3D): void {
  const stack = stands(kit.group(parent, -2.9, -0.05, -6.6));
  stack.name = 'toy-yard-crates';
  for (const side of SIDES) {
    kit.box(stack, 0xc99a68, 0.465 * side, 0.29, 0, 0.62, 0.58, 0.62, 0.05).name = 'toy-yard-crate';
    for (const y of [0.16, 0.42]) kit.box(stack, 0xa97b4f, 0.465 * side, y, 0.31, 0.56, 0.1, 0.04, 0.01);
  }
  kit.box(stack, 0xd8b483, 0, 0.61, 0, 1.62, 0.07, 0.7, 0.02).name = 'toy-yard-crate';
  const gap = kit.group(stack, 0, 0, 0.31);
  gap.name = 'toy-yard-mouse-gap';
  gap.rotation.y = -PI / 2;
}
