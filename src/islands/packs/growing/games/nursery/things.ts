// The models of the nursery's yard: the big pot, the seeds in their dishes, the heap of soil, the trowel, the sapling
// and its stake.

import type { Object3D } from 'three';
import { ball, type Point, rodBetween, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { flowerPot, leafSprig, ORCHARD_PALETTE, orchardFlower } from '../../props';

const { wood, bark, cream, soil } = ORCHARD_PALETTE;
const DEEP_SOIL = 0x4a3429;
const CLOD = 0x7d5a42;
const SEED = 0x9e784c;
/** The colours of the big pot. */
const GLAZE = { belly: 0x4fb0aa, rim: 0x86cfc3 };
const TWINE = 0xd8bf86;
const RIBBON = 0xd96f58;

/** The soil in the pot, in the pot's own space. */
export const POT_SOIL = { height: 1.14, thick: 0.035, hole: 0.27, floor: 1.02 };

/** The big pot, full of soil but for a hole in the middle. */
export function nurseryPot(kit: MeshKit, parent: Object3D): Object3D {
  const pot = flowerPot(kit, parent, false);
  pot.name = 'orchard-nursery-pot';
  const { height, thick, floor } = POT_SOIL;
  const top = height + thick / 2;
  kit.cylinder(pot, DEEP_SOIL, 0, floor, 0, 0.28, 0.28, 0.02).name = 'orchard-seed-floor';
  turned(kit, pot, soil, [
    [0.57, height - 0.04],
    [0.53, top],
    [0.25, top],
  ]);
  turned(kit, pot, DEEP_SOIL, [
    [0.25, top],
    [0.26, floor],
  ]);
  for (let i = 0; i < 9; i++) {
    const angle = (i * TAU) / 9 + 0.3 * Math.sin(5 * i);
    const at: Point = [0.43 * Math.cos(angle), top, 0.43 * Math.sin(angle)];
    ball(kit, pot, i % 2 ? CLOD : 0x9a745a, at, 0.045 + 0.012 * Math.sin(3 * i), 0.025, 0.04);
  }
  turned(kit, pot, 0xb37c57, [
    [0, 0],
    [0.72, 0],
    [0.8, 0.09],
    [0.74, 0.09],
    [0, 0.05],
  ]);
  turned(kit, pot, GLAZE.belly, [
    [0.462, 0.06],
    [0.615, 0.88],
  ]);
  turned(kit, pot, GLAZE.rim, [
    [0.62, 0.89],
    [0.715, 0.89],
    [0.715, 1.19],
    [0.58, 1.19],
  ]);
  for (let i = 0; i < 14; i++) {
    const angle = (i * TAU) / 14;
    ball(kit, pot, cream, [0.565 * Math.cos(angle), 0.56, 0.565 * Math.sin(angle)], 0.07);
  }
  kit.torus(pot, cream, 0, 1.18, 0, 0.7, 0.03).rotation.x = Math.PI / 2;
  return pot;
}

/** How far the tag's card hangs in front of its foot, to clear the pot's rim. */
const TAG_FRONT = 0.27;

/** A tag on a post that shows which seed the pot waits for. */
export function leafTag(kit: MeshKit, parent: Object3D, leaves: number): Object3D {
  const tag = kit.group(parent);
  rodBetween(kit, tag, wood, [0, -1.22, 0.1], [0, 0.3, TAG_FRONT], 0.045).name = 'orchard-nursery-tag-post';
  leafCard(kit, kit.group(tag, 0, 0, TAG_FRONT), leaves);
  return tag;
}

/** A card in a dark frame with as many leaves as the seed will grow. */
function leafCard(kit: MeshKit, parent: Object3D, leaves: number): void {
  kit.box(parent, wood, 0, 0, 0.05, 0.86, 0.8, 0.06, 0.06);
  kit.box(parent, cream, 0, 0, 0.08, 0.76, 0.7, 0.05, 0.05);
  const sprig = leafSprig(kit, parent, leaves);
  sprig.position.z = 0.12;
  sprig.scale.setScalar(1.1);
}

/** An open dish, in front of the packet that its seed came in. */
export function seedDish(kit: MeshKit, parent: Object3D, leaves: number): Object3D {
  const dish = kit.group(parent);
  turned(kit, dish, 0x8fb9b4, [
    [0, 0],
    [0.3, 0],
    [0.46, 0.2],
    [0.42, 0.2],
    [0.28, 0.07],
    [0, 0.07],
  ]);
  const packet = kit.group(dish, 0, 0.86, -0.5);
  packet.rotation.x = -0.16;
  leafCard(kit, packet, leaves);
  for (const side of SIDES)
    rodBetween(kit, packet, wood, [0.3 * side, -0.88, 0.05], [0.3 * side, -0.3, 0.05], 0.04);
  return dish;
}

/** A seed of radius 1, which the game scales. */
export function seed(kit: MeshKit, parent: Object3D): Object3D {
  const group = kit.group(parent);
  ball(kit, group, SEED, [0, 0, 0], 1);
  for (const z of [-0.35, 0.1, 0.55]) ball(kit, group, 0xd8b27c, [0, 0.12, z], 0.9, 0.9, 0.1);
  return group;
}

/** A wide dish with soil, on which the heap lies. */
export function soilDish(kit: MeshKit, parent: Object3D): Object3D {
  const dish = kit.group(parent);
  turned(kit, dish, GLAZE.rim, [
    [0, 0.02],
    [0.68, 0.02],
    [0.78, 0.24],
    [0.71, 0.24],
    [0.68, 0.17],
  ]);
  kit.cylinder(dish, soil, 0, 0.16, 0, 0.7, 0.7, 0.04);
  return dish;
}

/** The heap of soil, which lies on its origin. */
export function soilHeap(kit: MeshKit, parent: Object3D): Object3D {
  const heap = kit.group(parent);
  ball(kit, heap, soil, [0, 0, 0], 0.66, 0.42, 0.52);
  ball(kit, heap, 0x9a745a, [-0.22, 0.05, 0.14], 0.42, 0.3, 0.38);
  return heap;
}

/** A trowel with its tip at the origin. Its handle leans to the right. */
export function trowel(kit: MeshKit, parent: Object3D): Object3D {
  const group = kit.group(parent);
  ball(kit, group, 0xb9cdd2, [0.03, 0.14, 0], 0.11, 0.26, 0.04);
  rodBetween(kit, group, 0xa8bcc2, [0.05, 0.34, 0], [0.08, 0.52, 0], 0.025);
  rodBetween(kit, group, 0xd96f58, [0.08, 0.5, 0], [0.13, 0.86, 0], 0.055);
  ball(kit, group, 0xd96f58, [0.13, 0.86, 0], 0.06);
  return group;
}

/** The top of the sapling's stem, in the pot's own space. The stem's foot is at the origin. */
export const STEM_TOP: Point = [0.15, 1.5, 0];

export function sapling(kit: MeshKit, parent: Object3D, leaves: number): Object3D {
  const plant = kit.group(parent);
  rodBetween(kit, plant, bark, [0, 0, 0], STEM_TOP, 0.045);
  for (let i = 0; i < 4; i++) {
    const part = 0.42 + 0.19 * i;
    const turn = i % 2 ? -0.7 : 0.7;
    const sprig = leafSprig(kit, plant, leaves);
    sprig.position.set(STEM_TOP[0] * part - 0.24 * Math.sin(turn), STEM_TOP[1] * part + 0.18, 0.03);
    sprig.rotation.z = turn;
  }
  return plant;
}

export function blossom(kit: MeshKit, parent: Object3D): Object3D {
  return orchardFlower(kit, parent, 0xf6c3c9);
}

export function stake(kit: MeshKit, parent: Object3D): Object3D {
  const pole = kit.group(parent);
  kit.cylinder(pole, 0xc79a63, 0, 1.8, 0, 0.055, 0.065, 3.6);
  ball(kit, pole, 0xd8ad74, [0, 3.6, 0], 0.085, 0.06);
  return pole;
}

/** Twine that waits to be tied. */
export function twineRing(kit: MeshKit, parent: Object3D): Object3D {
  const ring = kit.group(parent);
  for (const [turn, tone] of [
    [0, TWINE],
    [0.22, 0xe8d3a0],
    [-0.22, 0xcbb075],
  ]) {
    kit.torus(ring, tone, 0, 0, 0, 0.18, 0.035).rotation.y = turn;
  }
  for (const side of SIDES) {
    ribbon(kit, ring, side, -0.2, 0.06, 1.5);
  }
  return ring;
}

/** Twine around the stake and the stem, with a bow in front. */
export function tie(kit: MeshKit, parent: Object3D): Object3D {
  const group = kit.group(parent);
  const loop = kit.torus(group, TWINE, 0, 0, 0, 0.32, 0.04);
  loop.rotation.x = Math.PI / 2;
  loop.scale.y = 0.45;
  for (const side of SIDES) {
    ribbon(kit, group, side, 0, 0.18, 1.2);
  }
  return group;
}

/** Half a bow. */
function ribbon(kit: MeshKit, parent: Object3D, side: number, y: number, z: number, size: number): void {
  const half = kit.group(parent, 0, y, z);
  half.scale.setScalar(size);
  const loop = ball(kit, half, RIBBON, [0.1 * side, 0.03, 0], 0.1, 0.055, 0.035);
  loop.rotation.z = 0.35 * side;
  rodBetween(kit, half, RIBBON, [0, 0, 0], [0.09 * side, -0.2, 0.01], 0.024);
  ball(kit, half, 0xea8a72, [0, 0, 0.02], 0.04);
}
