// The models of the cider house: the shed, the tub, the press and the bottles.

import { type Group, type Mesh, MeshStandardMaterial, type Object3D } from 'three';
import { ball, type Point, plank, rodBetween, tubeAlong, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import { ORCHARD_PALETTE } from '../../props';
import { produceCrate } from '../../scenery/pieces';

const { PI, cos, sin } = Math;
const { wood, cream } = ORCHARD_PALETTE;

const BOARDS = [0xc69a66, 0xbb8e5b, 0xcfa470];
const IRON = 0x7f8f8c;
const BRASS = 0xe0b45a;
/** The funnel and the foot are of wood, too: in green they looked like a cloth, and in pale enamel like a toilet. */
const DARK_WOOD = 0x9a6a44;
const CIDER_COLOUR = 0xe8973c;
const MASH = 0xe6bd7c;

const SHED = { half: 2.32, front: 0.15, back: -3.1, eaves: 4.75, ridge: 5.4 };
const AWNING = { stripes: 11, colours: [0xe8b65e, 0xf7ead0], over: 0.3 };
const TUB = { half: 1.95, deep: 0.6, z: 2, floor: 0.3, rim: 0.76, water: 0.61 };
const CAGE = { radius: 0.8, slats: 18, middle: 1.94, height: 0.94, hoops: [1.5, 1.95, 2.4] };
/** The height of the cage's floor. */
export const PRESS_FLOOR = 1.46;
const BEAM = 4.2;
export const SCREW_LENGTH = 1.1;

/** An awning on four posts, with the harvest along its back wall. */
export function ciderShed(kit: MeshKit, parent: Object3D): Group {
  const shed = kit.group(parent);
  const { half, front, back, eaves, ridge } = SHED;
  for (const side of SIDES) {
    for (const [z, top] of [
      [front, eaves],
      [back, ridge],
    ]) {
      kit.box(shed, wood, half * side, top / 2, z, 0.18, top, 0.18, 0.04);
      kit.box(shed, 0xb9ad91, half * side, 0.06, z, 0.36, 0.16, 0.36, 0.04);
    }
  }
  for (let i = 0; i < 10; i++) {
    const high = 1.3 + 0.03 * (i % 3);
    const x = (i - 4.5) * 0.465;
    plank(kit, shed, BOARDS[i % 3], [x, high / 2, back], [0.45, high, 0.08]);
  }
  plank(kit, shed, wood, [0, 1.36, back + 0.1], [2 * half, 0.08, 0.44]);
  awning(kit, shed);
  for (let i = 0; i < 3; i++) {
    kit.box(shed, i % 2 ? 0xd8cba9 : 0xcfc09c, 0, 0.012, -2.5 + 1.35 * i, 4.9, 0.03, 1.32, 0.01);
  }
  barrel(kit, shed, -1.72, -2.35);
  for (let i = 0; i < 3; i++) jar(kit, shed, -1.95 + 0.32 * i, 1.4, back + 0.12);
  const crate = produceCrate(kit, shed, 3.1, 0, 0.55, 0);
  crate.rotation.y = -0.35;
  return shed;
}

function awning(kit: MeshKit, shed: Object3D): void {
  const { half, front, back, eaves, ridge } = SHED;
  const { stripes, colours, over } = AWNING;
  const cloth = kit.group(shed);
  const length = Math.hypot(front - back, ridge - eaves) + 2 * over;
  const slope = Math.atan2(ridge - eaves, front - back);
  const width = (2 * (half + over)) / stripes;
  const [edgeY, edgeZ] = [eaves + 0.1 - over * sin(slope), front + over * cos(slope)];
  for (let i = 0; i < stripes; i++) {
    const x = (i - (stripes - 1) / 2) * width;
    const colour = colours[i % 2];
    const at: Point = [x, (eaves + ridge) / 2 + 0.1, (front + back) / 2];
    plank(kit, cloth, colour, at, [width, 0.07, length], 0.02).rotation.x = slope;
    const scallop = kit.cylinder(cloth, colour, x, edgeY, edgeZ, width / 2, width / 2, 0.06);
    scallop.rotation.x = PI / 2;
  }
  // The awning throws no shadow, so that the press stands in the sun.
  withoutShadows(cloth);
}

function barrel(kit: MeshKit, parent: Object3D, x: number, z: number): void {
  const cask = kit.group(parent, x, 0, z);
  turned(kit, cask, 0xb98558, [
    [0, 0],
    [0.36, 0],
    [0.45, 0.3],
    [0.47, 0.52],
    [0.45, 0.74],
    [0.36, 1.04],
    [0.3, 1.04],
    [0.3, 1],
    [0, 1],
  ]);
  for (const [y, radius] of [
    [0.2, 0.425],
    [0.84, 0.425],
  ]) {
    kit.torus(cask, IRON, 0, y, 0, radius, 0.03).rotation.x = PI / 2;
  }
}

/** A jar of last year's cider. Its lid is red, or the jar would look like a glass of beer with foam. */
function jar(kit: MeshKit, parent: Object3D, x: number, y: number, z: number): void {
  kit.cylinder(parent, 0xc99c4a, x, y + 0.16, z, 0.12, 0.12, 0.32);
  kit.cylinder(parent, 0xc4614f, x, y + 0.35, z, 0.13, 0.13, 0.07);
}

export function washTub(kit: MeshKit, parent: Object3D): Group {
  const tub = kit.group(parent, 0, 0, TUB.z);
  const { half, deep, floor, rim } = TUB;
  kit.box(tub, BOARDS[1], 0, floor, 0, 2 * half - 0.1, 0.1, 2 * deep - 0.1, 0.03);
  for (const side of SIDES) {
    for (let row = 0; row < 3; row++) {
      const y = floor + 0.06 + 0.155 * row;
      const colour = BOARDS[row % 3];
      plank(kit, tub, colour, [0, y, deep * side], [2 * half, 0.15, 0.09]);
      plank(kit, tub, colour, [half * side, y, 0], [0.09, 0.15, 2 * deep]);
    }
    plank(kit, tub, cream, [0, rim, deep * side], [2 * half + 0.16, 0.07, 0.17], 0.035);
    plank(kit, tub, cream, [half * side, rim, 0], [0.17, 0.07, 2 * deep + 0.16], 0.035);
    for (const z of SIDES) {
      kit.cylinder(tub, wood, (half - 0.25) * side, 0.15, (deep - 0.12) * z, 0.08, 0.06, 0.3);
    }
    plank(kit, tub, IRON, [1.1 * side, floor + 0.2, deep + 0.05], [0.09, 0.5, 0.04], 0.01);
  }
  const surface = kit.box(
    tub,
    0x7cc6d2,
    0,
    TUB.water - 0.02,
    0,
    2 * half - 0.08,
    0.06,
    2 * deep - 0.08,
    0.01,
  );
  surface.castShadow = false;
  return tub;
}

/** Four splashes of earth on an apple's front. */
export function appleMud(kit: MeshKit, parent: Object3D): Group {
  const mud = kit.group(parent);
  for (const [x, y, z, size] of [
    [-0.14, 0.1, 0.22, 0.115],
    [0.15, 0.02, 0.225, 0.13],
    [-0.05, -0.12, 0.215, 0.1],
    [0.08, 0.19, 0.15, 0.085],
  ]) {
    ball(kit, mud, 0x967250, [x, y, z], size, 0.8 * size, 0.06);
  }
  return withoutShadows(mud);
}

export function appleShine(kit: MeshKit, parent: Object3D): Mesh {
  const shine = ball(kit, parent, 0xffe9df, [-0.16, 0.12, 0.2], 0.05, 0.07, 0.03);
  shine.rotation.z = -0.5;
  shine.castShadow = false;
  return shine;
}

/** Bubbles in the water around an apple. */
export function appleFoam(kit: MeshKit, parent: Object3D): Group {
  const foam = kit.group(parent);
  for (let i = 0; i < 11; i++) {
    const angle = (i * TAU) / 11;
    const away = 0.27 + 0.06 * sin(5 * i);
    const at: Point = [away * cos(angle), -0.17 + 0.04 * sin(3 * i), away * sin(angle)];
    ball(kit, foam, i % 3 ? 0xfafdfb : 0xd9f0f2, at, 0.075 + 0.025 * sin(2 * i));
  }
  return withoutShadows(foam);
}

export function pressFrame(kit: MeshKit, parent: Object3D): Group {
  const frame = kit.group(parent);
  for (const side of SIDES) {
    kit.box(frame, wood, 1.1 * side, BEAM / 2, 0, 0.22, BEAM, 0.26, 0.05);
    kit.box(frame, 0x8f6946, 1.1 * side, 0.1, 0, 0.34, 0.2, 1.1, 0.05);
    rodBetween(kit, frame, 0x8f6946, [1.1 * side, 3.55, 0], [0.55 * side, BEAM - 0.05, 0], 0.07);
  }
  kit.box(frame, 0xb98558, 0, BEAM, 0, 2.75, 0.3, 0.36, 0.06);
  kit.cylinder(frame, IRON, 0, BEAM, 0, 0.2, 0.2, 0.38);
  kit.box(frame, wood, 0, 1.22, 0, 2.1, 0.2, 0.4, 0.05);
  turned(kit, frame, DARK_WOOD, [
    [0, 0],
    [0.66, 0],
    [0.7, 0.06],
    [0.6, 0.16],
    [0.56, 0.7],
    [0.7, 1.28],
    [0.7, 1.33],
    [0, 1.33],
  ]);
  return frame;
}

export function pressCage(kit: MeshKit, parent: Object3D): Group {
  const cage = kit.group(parent);
  const { radius, slats, middle, height, hoops } = CAGE;
  kit.cylinder(cage, 0xb98558, 0, PRESS_FLOOR - 0.07, 0, 0.84, 0.84, 0.14).name = 'orchard-press-cage-base';
  for (let i = 0; i < slats; i++) {
    const angle = ((i + 0.5) * TAU) / slats;
    const at: Point = [radius * sin(angle), middle, radius * cos(angle)];
    plank(kit, cage, BOARDS[i % 3], at, [0.11, height, 0.045], 0.015).rotation.y = angle;
  }
  for (const y of hoops) kit.torus(cage, IRON, 0, y, 0, radius + 0.03, 0.03).rotation.x = PI / 2;
  return cage;
}

/** The funnel on top of the cage. The apples fly in just over its rim. */
export function pressHopper(kit: MeshKit, parent: Object3D): Group {
  // Its origin is its own foot, or a touch would squash it down into the cage.
  const hopper = kit.group(parent, 0, 2.1, 0);
  turned(kit, hopper, DARK_WOOD, [
    [0.85, 0],
    [0.87, 0.1],
    [1.06, 0.35],
    [1.06, 0.4],
    [1, 0.4],
    [0.77, 0.32],
    [0.77, 0],
  ]);
  kit.torus(hopper, cream, 0, 0.38, 0, 1.05, 0.045).rotation.x = PI / 2;
  return hopper;
}

/** Juice that runs down the cage's foot. It is 1 long, and the game stretches it. */
export function pressJuice(kit: MeshKit, parent: Object3D): Group {
  const juice = kit.group(parent, 0, PRESS_FLOOR, 0);
  for (let i = -4; i <= 4; i++) {
    const angle = 0.27 * i;
    const [x, z] = [0.845 * sin(angle), 0.845 * cos(angle)];
    const long = 0.75 + 0.25 * cos(3 * i);
    rodBetween(kit, juice, CIDER_COLOUR, [x, 0, z], [x, -long, z], 0.028);
  }
  return withoutShadows(juice);
}

export function pressPlaten(kit: MeshKit, parent: Object3D): Group {
  const platen = kit.group(parent);
  kit.cylinder(platen, 0xd6ab74, 0, 0, 0, 0.71, 0.71, 0.16);
  kit.cylinder(platen, IRON, 0, 0.12, 0, 0.16, 0.24, 0.1);
  return platen;
}

/** The press's screw. Its thread is plain rings, since the game stretches it. */
export function pressScrew(kit: MeshKit, parent: Object3D): Group {
  const screw = kit.group(parent);
  kit.cylinder(screw, 0xa9b5b1, 0, 0, 0, 0.07, 0.07, SCREW_LENGTH);
  for (let i = 0; i < 12; i++) {
    kit.cylinder(screw, 0xc3ccc6, 0, (i - 5.5) * 0.09, 0, 0.085, 0.085, 0.035);
  }
  return screw;
}

export function pressPulp(kit: MeshKit, parent: Object3D): Group {
  const pulp = kit.group(parent);
  const height = 0.2454;
  kit.cylinder(pulp, MASH, 0, PRESS_FLOOR + height / 2, 0, 0.65, 0.65, height);
  return pulp;
}

export function ciderSpout(kit: MeshKit, parent: Object3D): Group {
  const spout = kit.group(parent);
  const way: Point[] = [
    [0, 1.5, 0.6],
    [0, 1.52, 0.85],
    [0, 1.5, 1.02],
    [0, 1.4, 1.05],
  ];
  tubeAlong(kit, spout, BRASS, way, 0.075, 12, 12);
  kit.torus(spout, BRASS, 0, 1.4, 1.05, 0.075, 0.025).rotation.x = PI / 2;
  rodBetween(kit, spout, BRASS, [0, 1.5, 0.98], [0, 1.7, 1.02], 0.035);
  return spout;
}

export function ciderStream(kit: MeshKit, parent: Object3D): Mesh {
  const stream = kit.cylinder(parent, 0xeaa95c, 0, 0, 0, 0.035, 0.035, 1);
  stream.castShadow = false;
  return stream;
}

export function bottleShelf(kit: MeshKit, parent: Object3D): Group {
  const shelf = kit.group(parent, 0, 0, -0.45);
  kit.box(shelf, 0xd6ab74, 0, 0.29, 0, 3.7, 0.08, 0.74, 0.03);
  for (const side of SIDES) kit.box(shelf, wood, 1.6 * side, 0.13, 0, 0.16, 0.26, 0.62, 0.03);
  return shelf;
}

/** A bottle of clear glass. */
export function ciderBottle(kit: MeshKit, parent: Object3D, height: number, neck: number): Group {
  const bottle = kit.group(parent);
  const glass = turned(kit, bottle, 0xe3f3ee, [
    [0, 0],
    [0.21, 0],
    [0.25, 0.04],
    [0.25, height - 0.08],
    [0.21, height - 0.01],
    [0.1, height + 0.04],
    [0.09, height + neck - 0.03],
    [0.11, height + neck],
  ]);
  glass.material = new MeshStandardMaterial({
    color: 0xe3f3ee,
    roughness: 0.25,
    transparent: true,
    opacity: 0.28,
    depthWrite: false,
  });
  kit.torus(bottle, 0xeaf6f2, 0, height + neck - 0.01, 0, 0.1, 0.022).rotation.x = PI / 2;
  const gleam = rodBetween(kit, bottle, 0xffffff, [-0.15, 0.12, 0.21], [-0.15, height - 0.1, 0.21], 0.014);
  gleam.name = 'gleam';
  return withoutShadows(bottle);
}

/** The cider in a bottle. It is 1 high, and the game stretches it. */
export function ciderColumn(kit: MeshKit, parent: Object3D): Group {
  const column = kit.group(parent);
  kit.cylinder(column, CIDER_COLOUR, 0, 0, 0, 0.225, 0.225, 1);
  return column;
}

export function markRing(kit: MeshKit, parent: Object3D): Group {
  const ring = kit.group(parent);
  kit.torus(ring, 0xd9604e, 0, 0, 0, 0.255, 0.018).rotation.x = PI / 2;
  return withoutShadows(ring);
}

export function cork(kit: MeshKit, parent: Object3D): Group {
  const stopper = kit.group(parent);
  kit.cylinder(stopper, 0xc89a68, 0, 0.03, 0, 0.1, 0.08, 0.14);
  return stopper;
}
