// The pride of each workshop, on top of its shelves: one piece on the left, another on the right.

import type { Object3D } from 'three';
import { ball, rodBetween, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { cogWheel, makerBird, makerColor } from '../pieces';

const { PI } = Math;

const CREAM = 0xfaf0d8;
const BRASS = 0xe3b04b;
const DARK = 0x5b4a44;

/** Stands on the origin and takes the room of a small chair. */
type Showpiece = (kit: MeshKit, place: Object3D) => void;

const clock: Showpiece = (kit, place) => {
  kit.box(place, 0xb5654a, 0, 0.5, 0, 0.95, 1, 0.36, 0.08);
  kit.cone(place, 0x8f4f3d, 0, 1.15, 0, 0.66, 0.36).scale.z = 0.45;
  kit.cylinder(place, CREAM, 0, 0.56, 0.19, 0.34, 0.34, 0.04).rotation.x = PI / 2;
  kit.torus(place, BRASS, 0, 0.56, 0.21, 0.35, 0.04);
  rodBetween(kit, place, DARK, [0, 0.56, 0.23], [0.13, 0.66, 0.23], 0.022);
  rodBetween(kit, place, DARK, [0, 0.56, 0.23], [0, 0.82, 0.23], 0.018);
};

const cogs: Showpiece = (kit, place) => {
  for (const [size, x, y, z] of [
    [2, -0.2, 0.56, 0],
    [0, 0.5, 0.34, 0.1],
  ]) {
    const cog = cogWheel(kit, place, size ? 0.44 : 0.26, makerColor(size));
    cog.position.set(x, y, z);
  }
};

const rugs: Showpiece = (kit, place) => {
  for (const [k, x, y] of [
    [0, -0.38, 0.24],
    [1, 0.14, 0.24],
    [4, -0.12, 0.67],
  ]) {
    kit.cylinder(place, makerColor(k), x, y, 0, 0.25, 0.25, 0.8).rotation.x = PI / 2;
    for (const [radius, colour] of [
      [0.17, CREAM],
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

const vase =
  (body: number, band: number): Showpiece =>
  (kit, place) => {
    const profile = [
      [0, 0],
      [0.2, 0],
      [0.4, 0.36],
      [0.34, 0.68],
      [0.16, 0.88],
      [0.24, 1.02],
      [0.16, 0.98],
    ] as const;
    turned(kit, place, body, profile, 20);
    for (const y of [0.3, 0.44]) kit.cylinder(place, band, 0, y, 0, 0.405, 0.395, 0.07);
    for (let k = 0; k < 3; k++) {
      const [x, y] = [0.26 * (k - 1), 1.42 + 0.1 * (k % 2)];
      rodBetween(kit, place, 0x6f9f5a, [0, 0.95, 0], [x, y, 0.04], 0.02);
      ball(kit, place, makerColor(2 * k), [x, y, 0.04], 0.13, 0.13, 0.08);
      ball(kit, place, CREAM, [x, y, 0.11], 0.05);
    }
  };

/** A print in its frame, leaning back. */
const framed =
  (colour: number, petals: number): Showpiece =>
  (kit, place) => {
    const frame = kit.group(place);
    frame.rotation.x = -0.12;
    kit.box(frame, colour, 0, 0.6, 0, 1.1, 1.2, 0.1, 0.04);
    kit.box(frame, CREAM, 0, 0.6, 0.04, 0.9, 1, 0.08, 0.01);
    for (let k = 0; k < petals; k++) {
      const angle = (2 * PI * k) / petals;
      const at = [0.22 * Math.sin(angle), 0.6 + 0.22 * Math.cos(angle), 0.09] as const;
      ball(kit, frame, makerColor(petals + k), at, 0.13, 0.13, 0.02);
    }
    ball(kit, frame, BRASS, [0, 0.6, 0.1], 0.12, 0.12, 0.02);
  };

const cloths =
  (first: number): Showpiece =>
  (kit, place) => {
    for (let k = 0; k < 5; k++) {
      const cloth = kit.box(
        place,
        makerColor(first + k),
        0,
        0.1 + 0.18 * k,
        0,
        0.98 - 0.05 * k,
        0.17,
        0.66,
        0.08,
      );
      cloth.rotation.y = 0.07 * ((k % 3) - 1);
    }
  };

const drum: Showpiece = (kit, place) => {
  kit.cylinder(place, 0xd9604f, 0, 0.36, 0, 0.46, 0.46, 0.62);
  kit.cylinder(place, CREAM, 0, 0.69, 0, 0.44, 0.44, 0.05);
  for (const y of [0.08, 0.64]) kit.cylinder(place, BRASS, 0, y, 0, 0.49, 0.49, 0.09);
  for (const side of SIDES) {
    const stick = [0.34 * side, 0.8, 0.22] as const;
    rodBetween(kit, place, 0xc28c55, [-0.2 * side, 0.76, -0.2], stick, 0.03);
    ball(kit, place, CREAM, stick, 0.07);
  }
};

const horn: Showpiece = (kit, place) => {
  kit.box(place, DARK, 0, 0.06, 0, 0.6, 0.12, 0.5, 0.04);
  rodBetween(kit, place, BRASS, [0, 0.1, -0.1], [0, 0.5, -0.1], 0.05);
  const bell = kit.group(place, 0, 0.5, -0.12);
  bell.rotation.set(1.1, 0.2, 0, 'YXZ');
  const profile = [
    [0.05, 0],
    [0.1, 0.3],
    [0.26, 0.55],
    [0.5, 0.7],
    [0.24, 0.5],
    [0.06, 0.28],
  ] as const;
  turned(kit, bell, BRASS, profile, 20);
};

const toyBird: Showpiece = (kit, place) => {
  const { root } = makerBird(kit, place, makerColor(2));
  root.scale.setScalar(1.6);
  root.position.y = 0.4;
  root.rotation.y = -2.2;
};

const tower: Showpiece = (kit, place) => {
  for (const [k, x, y, turn] of [
    [0, -0.24, 0.2, 0.1],
    [1, 0.24, 0.2, -0.08],
    [2, 0, 0.6, 0.2],
  ])
    kit.box(place, makerColor(k), x, y, 0, 0.4, 0.4, 0.4, 0.05).rotation.y = turn;
  kit.cone(place, makerColor(3), 0, 0.97, 0, 0.27, 0.34);
};

export const SHOWPIECES: Partial<Record<MakerKind, readonly [left: Showpiece, right: Showpiece]>> = {
  gears: [clock, cogs],
  loom: [rugs, yarnBasket],
  pottery: [vase(0x4f8fae, CREAM), vase(0xe0a03f, 0xb5553f)],
  print: [framed(0x4f9a94, 6), framed(0xd9604f, 5)],
  dye: [cloths(0), cloths(3)],
  musicbox: [drum, horn],
  puzzle: [tower, toyBird],
};
