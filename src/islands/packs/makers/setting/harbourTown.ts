// The town around the canal: houses on the hills, lanterns and flags along the quays, boats, washing on a line, and a
// sleeping cat.

import { CircleGeometry, type Group, type Object3D, TorusGeometry } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { shaded } from '../../../../world/kit/colours';
import { ball, hangingCord, type Point, rodBetween, tubeAlong, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { makerColor } from '../pieces';
import { sleepingCat } from './sleepingCat';
import { type HouseLook, townHouse } from './townHouse';

const { abs, floor, hypot, max, PI, sin, sqrt } = Math;

/** The height of the grass beside the quays. */
export const BANK_Y = 0.8;
const CREAM = 0xfaf0d8;
const WOOD = 0xa9774c;
const ROPE = 0xe6ce9f;

export function harbourTown(kit: MeshKit, world: Object3D, town: Object3D, waterline: number): void {
  for (const side of SIDES) {
    hillside(kit, world, side);
    pavement(kit, world, side);
    lanterns(kit, town, side);
  }
  for (const [x, z, ...look] of HOUSES) {
    const [top, width, height, wall, roof, paint, awning] = look;
    const house = kit.group(town, x, groundAt(x, z), z);
    house.name = 'harbour-cottage';
    house.rotation.y = -0.025 * x;
    townHouse(kit, house, { top, size: [width, height, 1.8], wall, roof, paint, awning });
  }
  archBridge(kit, town);
  for (const [x, z, colour] of ROWING_BOATS)
    withoutShadows(rowingBoat(kit, world, [x, waterline - 0.08, z], colour));
  rowingBoat(kit, world, [0, -0.1, 6.85], 0xf0b545).rotation.y = 1.2;
  freshPaint(kit, world);
  fruitStall(kit, town);
  washingLine(kit, town, [-9.2, -3.4], [-6.5, -4.1]);
  washingLine(kit, town, [9, -9.4], [11.6, -9]);
  catOnBarrel(kit, world);
  sunOnWater(kit, world, waterline);
}

/** The wide green hills on both sides of the canal. */
const HILL = { x: 20, z: -17, radii: [11, 3.9, 14] } as const;

function hillside(kit: MeshKit, world: Object3D, side: number): void {
  const [rx, ry, rz] = HILL.radii;
  ball(kit, world, 0x86a66c, [HILL.x * side, BANK_Y, HILL.z], rx, ry, rz).castShadow = false;
  for (const [x, z, size] of BUSHES) {
    const bush = ball(
      kit,
      world,
      shaded(0x6ea653, 0.9 + 0.1 * (x % 3)),
      [x * side, groundAt(x, z) + 0.2, z],
      size,
      size,
      size,
      { far: true },
    );
    bush.scale.y *= 0.8;
    bush.castShadow = false;
  }
}

function groundAt(x: number, z: number): number {
  const [rx, ry, rz] = HILL.radii;
  const away = hypot((abs(x) - HILL.x) / rx, (z - HILL.z) / rz);
  return BANK_Y + ry * sqrt(max(0, 1 - away ** 2)) - 0.1;
}

const BUSHES = [
  [9.4, -8.2, 0.6],
  [10.2, -11, 0.8],
  [12.6, -7, 0.7],
  [13.6, -10.4, 0.9],
  [16.4, -8.4, 0.8],
  [11.8, -15, 1],
  [16, -13.6, 1.1],
  [9, -19, 1],
  [13.4, -20, 1.3],
  [18.6, -18, 1.4],
] as const;

type House = readonly [
  x: number,
  z: number,
  top: HouseLook['top'],
  width: number,
  height: number,
  wall: number,
  roof: number,
  paint: number,
  awning?: number,
];

const HOUSES: readonly House[] = [
  [-10.4, -5.8, 'away', 2.5, 2.4, 0x79b7c4, 0xd9694f, 0xe9b04c],
  [10.6, -5.6, 'across', 2.7, 2.3, 0xf2b3a0, 0x4c8f9c, 0x3f86a0, 0xf0b545],
  [-8.8, -10.6, 'across', 2.2, 2.5, 0xf4cf74, 0xb9574b, 0x4d8a70],
  [9, -12.6, 'away', 2.1, 2.6, 0xf7ecd2, 0xd9694f, 0x4b88a8],
  [-12.6, -10.2, 'away', 2.2, 2.2, 0xf0a38c, 0x5b8fa8, 0x3f7f88],
  [13, -12, 'across', 2.4, 2.3, 0xa9cf9a, 0xc65f4e, 0xd98a3d],
  [-10.6, -15.4, 'away', 2.3, 2.7, 0xf6e6c4, 0x5a9a8c, 0xd0604c],
  [10.2, -17.6, 'across', 2.4, 2.6, 0xc7aede, 0xe08a4a, 0x4f7f9f],
  [-14.8, -15, 'across', 2.4, 2.3, 0xf3d08a, 0xc65f4e, 0x4b88a8],
  [15.4, -16.6, 'away', 2.4, 2.5, 0xf3c0ac, 0x4f8f97, 0xe0a445],
  [-9.2, -20.6, 'across', 2.5, 2.9, 0x8fc9c4, 0xcf6a50, 0xf0c566],
  [-13.4, -20.8, 'away', 2.4, 2.6, 0xf0b9a0, 0x6a7fa8, 0x5c9a74],
  [12.4, -22.4, 'away', 2.5, 2.8, 0xf4d98a, 0xc65f4e, 0x3f86a0],
];

/** Flagstones over the edge of each quay. */
function pavement(kit: MeshKit, world: Object3D, side: number): void {
  for (let row = 0; row < 35; row++)
    for (let k = 0; k < 2; k++) {
      const shade = [0xe8c99a, 0xdcb985, 0xf0d5a8, 0xe2bf90][(3 * row + 2 * k + (side > 0 ? 1 : 0)) % 4];
      const [width, x] = (row + k) % 2 ? [0.8, 4.06 + 0.72 * k] : [0.62, 4.0 + 0.78 * k];
      kit.box(world, shade, x * side, 0.815, 8.68 - 0.96 * row, width, 0.02, 0.9, 0.01).castShadow = false;
    }
}

const LANTERNS = [-0.3, -5, -11.5, -16.5, -21];

function lanterns(kit: MeshKit, world: Object3D, side: number): void {
  const x = 5.1 * side;
  const top = BANK_Y + 2.1;
  LANTERNS.forEach((z, i) => {
    kit.cylinder(world, 0x3f6f78, x, BANK_Y + 0.95, z, 0.05, 0.08, 1.9);
    kit.cylinder(world, 0x3f6f78, x, BANK_Y + 0.08, z, 0.12, 0.16, 0.2);
    kit.cylinder(world, 0xffe08a, x, top, z, 0.17, 0.11, 0.34);
    kit.cone(world, 0x3f6f78, x, top + 0.26, z, 0.24, 0.2);
    for (let k = 0; k < 5; k++) {
      const at: Point = [
        x + 0.2 * sin(2.4 * k),
        BANK_Y + 1.42 + 0.05 * (k % 2),
        z + 0.2 * sin(2.4 * k + 1.6),
      ];
      ball(kit, world, k % 2 ? 0x6ea653 : makerColor(i + k), at, 0.129, 0.12, 0.129, {
        far: true,
      }).castShadow = false;
    }
    if (i > 0) flags(kit, world, x, top - 0.2, LANTERNS[i - 1], z, i);
  });
}

function flags(
  kit: MeshKit,
  world: Object3D,
  x: number,
  y: number,
  from: number,
  to: number,
  first: number,
): void {
  const count = 8;
  const at = hangingCord([x, y, from], [x, y, to], 0.4);
  const line = kit.group(world);
  tubeAlong(kit, line, CREAM, [at(0), at(0.25), at(0.5), at(0.75), at(1)], 0.018, 8, 4);
  for (let k = 0; k < count; k++) {
    const [, height, z] = at((k + 0.5) / count);
    const flag = kit.cone(line, makerColor(first + k), x, height - 0.16, z, 0.16, 0.32);
    flag.rotation.set(PI, 0.6, 0);
    flag.scale.z = 0.15;
  }
  withoutShadows(line);
}

/** A bridge over the canal at the end of the town. */
function archBridge(kit: MeshKit, world: Object3D): void {
  const [steps, half, z] = [12, 4.4, -23];
  const height = (x: number) => 0.9 + 1.5 * (1 - (x / half) ** 2);
  for (let k = 0; k < steps; k++) {
    const x = ((k + 0.5) * 2 * half) / steps - half;
    const slab = kit.group(world, x, height(x), z);
    slab.rotation.z = -(3 * x) / half ** 2;
    kit.box(slab, shaded(0xe6b98c, k % 2 ? 1 : 0.93), 0, 0, 0, 0.84, 0.4, 1.6, 0.04);
    kit.box(slab, shaded(0xf0d0a4, k % 2 ? 0.95 : 1), 0, 0.42, 0.7, 0.76, 0.5, 0.16, 0.04);
  }
  for (const x of [-2.6, 0, 2.6]) {
    kit.cylinder(world, 0x3f6f78, x, height(x) + 1, z + 0.7, 0.05, 0.07, 1);
    ball(kit, world, 0xffe08a, [x, height(x) + 1.6, z + 0.7], 0.2);
  }
}

const ROWING_BOATS = [
  [2.55, -13.2, 0xe0685c],
  [-2.5, -17.4, 0xf0b545],
  [2.6, -10.9, 0x5aa7c4],
  [-2.6, -9.4, 0xf6ead0],
] as const;

function rowingBoat(kit: MeshKit, world: Object3D, at: Point, colour: number): Group {
  const boat = kit.group(world, ...at);
  boat.rotation.y = 0.06 * sin(at[2]);
  const hull = turned(
    kit,
    boat,
    colour,
    [
      [0, 0],
      [0.6, 0.04],
      [0.86, 0.36],
      [0.78, 0.36],
      [0.55, 0.14],
      [0, 0.14],
    ],
    18,
  );
  hull.scale.set(0.48, 1, 1);
  const rim = kit.mesh(boat, CREAM, new TorusGeometry(0.82, 0.045, 5, 24), 0, 0.36, 0);
  rim.rotation.x = PI / 2;
  rim.scale.x = 0.48;
  for (const dz of [-0.35, 0.3]) kit.box(boat, WOOD, 0, 0.3, dz, 0.66, 0.05, 0.18, 0.02);
  for (const side of SIDES) {
    rodBetween(kit, boat, ROPE, [0.2 * side, 0.38, -0.62], [0.1 * side, 0.36, 0.45], 0.03);
    kit.box(boat, ROPE, 0.09 * side, 0.36, 0.56, 0.13, 0.04, 0.26, 0.02);
  }
  return boat;
}

/** A boat on trestles that is being painted. */
function freshPaint(kit: MeshKit, world: Object3D): void {
  const boat = rowingBoat(kit, world, [-6.75, BANK_Y + 0.4, 0.9], 0x4fa3c4);
  boat.rotation.y = 1.2;
  for (const z of [-0.45, 0.45]) kit.box(boat, WOOD, 0, -0.18, z, 0.9, 0.44, 0.1, 0.03);
  const pot = stands(kit.group(world, -5.75, BANK_Y, 1.35));
  kit.cylinder(pot, 0xf6ead0, 0, 0.14, 0, 0.16, 0.14, 0.28);
  kit.cylinder(pot, 0x4fa3c4, 0, 0.28, 0, 0.14, 0.14, 0.02);
  rodBetween(kit, pot, WOOD, [0, 0.2, 0], [0.2, 0.5, -0.06], 0.025);
}

/** A stall with slanting boxes of fruit under a striped roof. */
function fruitStall(kit: MeshKit, world: Object3D): void {
  const stall = stands(kit.group(world, 6.75, BANK_Y, -1.1));
  stall.rotation.y = -0.35;
  for (const x of [-0.85, 0.85])
    for (const z of [-0.5, 0.45]) kit.cylinder(stall, WOOD, x, 0.8, z, 0.045, 0.05, 1.6);
  kit.box(stall, 0x5aa39b, 0, 0.32, 0, 1.7, 0.64, 0.8, 0.04);
  for (let k = 0; k < 3; k++) {
    const box = kit.group(stall, 0.56 * (k - 1), 0.72, 0.12);
    box.rotation.x = 0.35;
    kit.box(box, 0xd9a566, 0, 0, 0, 0.52, 0.16, 0.72, 0.03);
    for (let j = 0; j < 9; j++) {
      const at: Point = [0.155 * ((j % 3) - 1), 0.12, 0.2 * (floor(j / 3) - 1)];
      ball(kit, box, [0xe0584c, 0xf2a63c, 0x8fc050][k], at, 0.09, 0.09, 0.09, {
        far: true,
      }).castShadow = false;
    }
  }
  for (let k = 0; k < 7; k++) {
    const strip = kit.box(stall, k % 2 ? CREAM : 0xe0685c, 0.29 * (k - 3), 1.66, 0.08, 0.29, 0.05, 1.4, 0.02);
    strip.rotation.x = 0.22;
    const edge = ball(kit, stall, k % 2 ? CREAM : 0xe0685c, [0.29 * (k - 3), 1.47, 0.77], 0.145, 0.14, 0.03, {
      far: true,
    });
    edge.castShadow = false;
  }
}

function washingLine(
  kit: MeshKit,
  world: Object3D,
  [x0, z0]: readonly [number, number],
  [x1, z1]: readonly [number, number],
): void {
  const from: Point = [x0, groundAt(x0, z0) + 1.7, z0];
  const to: Point = [x1, groundAt(x1, z1) + 1.7, z1];
  for (const [x, y, z] of [from, to]) kit.cylinder(world, WOOD, x, y - 0.9, z, 0.05, 0.07, 1.9);
  const at = hangingCord(from, to, 0.125);
  tubeAlong(kit, world, CREAM, [at(0), at(0.5), at(1)], 0.02, 8, 4);
  for (let k = 0; k < 5; k++) {
    const [x, y, z] = at((k + 0.6) / 5.2);
    const [width, height] = [0.42, k % 2 ? 0.5 : 0.72];
    const colour = k % 2 ? makerColor(k) : [CREAM, 0xe0685c, 0x5aa7c4][k / 2];
    const cloth = kit.box(world, colour, x, y - height / 2, z, width, height, 0.04, 0.02);
    cloth.rotation.z = 0.05 * sin(3 * k);
    // A shirt has sleeves.
    if (k % 2) kit.box(world, colour, x, y - 0.12, z, 0.68, 0.2, 0.04, 0.02);
  }
}

/** A cat that sleeps on a barrel beside the landing stage. */
function catOnBarrel(kit: MeshKit, world: Object3D): void {
  const barrel = stands(kit.group(world, -4.3, BANK_Y, 0.5));
  const profile = [
    [0, 0],
    [0.36, 0],
    [0.46, 0.35],
    [0.38, 0.7],
    [0, 0.7],
  ] as const;
  turned(kit, barrel, 0xb97e4b, profile, 16);
  for (const y of [0.16, 0.54]) kit.cylinder(barrel, 0x5d7f86, 0, y, 0, 0.44, 0.44, 0.05);
  sleepingCat(kit, kit.group(barrel, 0, 0.7, 0));
}

/** Sunlight on the waves: light patches, whiter towards the far end. */
function sunOnWater(kit: MeshKit, world: Object3D, waterline: number): void {
  for (let k = 0; k < 64; k++) {
    const z = 8 - 0.52 * k;
    const y = (z < -4.4 ? waterline : -0.03) + 0.004 + 0.0012 * (k % 4);
    const shade = [0x5db9c6, 0x52acbc, 0x74cbd0][k % 3];
    const light = kit.mesh(world, shade, new CircleGeometry(1, 10), 2.5 * sin(2.4 * k), y, z);
    light.rotation.x = -PI / 2;
    light.scale.set(0.5 + 0.3 * (k % 3), 0.07 + 0.035 * (k % 2), 1);
    light.castShadow = false;
  }
}
