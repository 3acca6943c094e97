import type { Group, Object3D } from 'three';
import { ball, type Point, rodBetween, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { orchardBasket } from '../props';

const DARK = 0x3a2f33;
const TROUSERS = 0x4f76a3;
const BOOT = 0x8a5a42;
const APRON = 0xfff1d2;
const STRAW = 0xf2cf7a;
const APPLES = [
  [-0.16, 0.5],
  [0.02, 0.58],
  [0.17, 0.49],
];
const HEAD = { height: 1.5, middle: 0.42, rx: 0.56, ry: 0.48, rz: 0.46, up: 0.16 };

type Ears = (kit: MeshKit, head: Object3D, fur: number, side: number) => void;

const roundEars: Ears = (kit, head, fur, side) => {
  ball(kit, head, fur, [0.46 * side, 0.78, -0.02], 0.2, 0.2, 0.1);
  ball(kit, head, 0xf6d3b4, [0.46 * side, 0.77, 0.05], 0.12, 0.12, 0.06);
};
const tallEars: Ears = (kit, head, fur, side) => {
  const ear = kit.group(head, 0.24 * side, 1.05, -0.04);
  ear.rotation.z = -0.2 * side;
  ball(kit, ear, fur, [0, 0.14, 0], 0.13, 0.38, 0.08);
  ball(kit, ear, 0xf6b3ad, [0, 0.14, 0.05], 0.075, 0.28, 0.045);
};
const pointedEars: Ears = (kit, head, fur, side) => {
  const ear = kit.group(head, 0.4 * side, 0.86, -0.02);
  ear.rotation.z = -0.38 * side;
  kit.cone(ear, fur, 0, 0, 0, 0.19, 0.44).scale.z = 0.5;
  kit.cone(ear, 0xfff0dc, 0, -0.04, 0.05, 0.11, 0.3).scale.z = 0.5;
};

/** The neighbours are animals: a bear, a rabbit and a fox. */
const LOOKS = [
  { fur: 0xc9936a, ears: roundEars },
  { fur: 0xecd2b8, ears: tallEars },
  { fur: 0xe8935a, ears: pointedEars },
] as const;

/** A neighbour with a basket, full of apples or empty. The ambience turns the head and blinks the eyes. */
export function orchardNeighbour(kit: MeshKit, parent: Object3D, coat: number, look = 0, full = true): Group {
  const neighbour = kit.group(parent);
  neighbour.name = 'orchard-neighbour';
  const { fur, ears } = LOOKS[look];
  for (const side of SIDES) {
    ball(kit, neighbour, BOOT, [0.17 * side, 0.08, 0.07], 0.14, 0.1, 0.21).name = 'orchard-neighbour-foot';
    rodBetween(kit, neighbour, TROUSERS, [0.16 * side, 0.1, 0], [0.14 * side, 0.62, 0], 0.11);
  }
  kit.cylinder(neighbour, coat, 0, 0.94, 0, 0.25, 0.37, 0.86);
  ball(kit, neighbour, coat, [0, 1.36, 0], 0.25, 0.13, 0.23);
  kit.cylinder(neighbour, APRON, 0, 0.82, 0.03, 0.285, 0.365, 0.58).scale.x = 0.8;
  for (const side of SIDES) {
    rodBetween(kit, neighbour, coat, [0.24 * side, 1.28, 0], [0.42 * side, 1.02, 0.12], 0.09);
    rodBetween(kit, neighbour, coat, [0.42 * side, 1.02, 0.12], [0.32 * side, 0.98, 0.44], 0.08);
    ball(kit, neighbour, fur, [0.32 * side, 0.98, 0.48], 0.1);
    rodBetween(kit, neighbour, BOOT, [0.3 * side, 0.98, 0.5], [0.28 * side, 0.8, 0.52], 0.025);
  }
  const basket = orchardBasket(kit, neighbour, 0.68);
  basket.position.set(0, 0.5, 0.54);
  basket.scale.set(0.9, 0.65, 0.7);
  for (const [x, z] of full ? APPLES : []) ball(kit, neighbour, 0xe2573f, [x, 0.86, z], 0.11);
  const head = kit.group(neighbour, 0, HEAD.height, 0);
  head.name = 'orchard-neighbour-head';
  // The neighbour looks up to the child.
  head.rotation.x = -HEAD.up;
  face(kit, head, fur);
  strawHat(kit, head, coat);
  for (const side of SIDES) ears(kit, head, fur, side);
  // No awning or tree throws its shadow on the face.
  head.traverse(part => {
    part.receiveShadow = false;
  });
  return neighbour;
}

function face(kit: MeshKit, head: Object3D, fur: number): void {
  const { middle, rx, ry, rz } = HEAD;
  ball(kit, head, fur, [0, middle, 0], rx, ry, rz);
  ball(kit, head, 0xfff3e0, [0, middle - 0.15, 0.35], 0.22, 0.155, 0.15);
  ball(kit, head, 0x7a4a3c, [0, middle - 0.08, 0.495], 0.065, 0.045, 0.035);
  const smile = [-1, -0.5, 0, 0.5, 1].map(
    (part): Point => [0.085 * part, middle - 0.205 + 0.04 * part * part, 0.5 - 0.02 * part * part],
  );
  tubeAlong(kit, head, 0x7a4a3c, smile, 0.013, 8, 5);
  for (const side of SIDES) {
    const eye = ball(kit, head, DARK, [0.22 * side, middle + 0.04, 0.4], 0.078, 0.1, 0.05);
    eye.name = 'orchard-neighbour-eye';
    eye.castShadow = false;
    ball(kit, eye, 0xffffff, [0.3, 0.4, 0.75], 0.34, 0.34, 0.3);
    ball(kit, head, 0xf59a8d, [0.37 * side, middle - 0.12, 0.32], 0.09, 0.06, 0.04);
  }
}

/** The straw hat throws no shadow, so that the face stays bright. */
function strawHat(kit: MeshKit, head: Object3D, band: number): void {
  const hat = kit.group(head, 0, 0.8, -0.06);
  hat.rotation.x = -0.2;
  kit.cylinder(hat, STRAW, 0, 0, 0, 0.58, 0.62, 0.045);
  kit.cylinder(hat, band, 0, 0.05, 0, 0.36, 0.38, 0.09);
  ball(kit, hat, STRAW, [0, 0.09, 0], 0.35, 0.2, 0.35);
  withoutShadows(hat);
}
