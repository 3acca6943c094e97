// Benches, pots, crates and beds for the village. Snails creep along their edges.

import type { Group, Object3D } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball, type Point, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { flowerPot, leafSprig, ORCHARD_PALETTE, orchardBasket, orchardFruit } from '../props';

const { wood, bark, soil } = ORCHARD_PALETTE;
const BOARD = 0xc29a68;
/** The heights of a bench's top and of the shelf below it. */
export const BENCH = { top: 1.26, shelf: 0.3 };
/** The boards around a bed. Their outer face is the bed's edge. */
const BORDER = { thick: 0.12, high: 0.4 };
const BED_SOIL = 0.22;
const CRATE_HEIGHT = 0.45;

export function placeBench(kit: MeshKit, parent: Object3D, x: number, z: number, width = 2.4): Group {
  const bench = stands(kit.group(parent, x, 0, z));
  bench.name = 'orchard-place-bench';
  for (const sx of SIDES) {
    for (const sz of SIDES) {
      kit.box(bench, wood, sx * (width / 2 - 0.12), 0.58, 0.36 * sz, 0.12, 1.16, 0.12, 0.03);
    }
  }
  const top = kit.box(bench, BOARD, 0, BENCH.top - 0.06, 0, width, 0.12, 1, 0.04);
  top.name = 'orchard-place-bench-top';
  kit.box(bench, 0xb48a5b, 0, BENCH.shelf - 0.04, 0, width - 0.12, 0.08, 0.8, 0.03);
  return bench;
}

/** A young plant tied to its stake. */
export function supportedPot(
  kit: MeshKit,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  leaves = 0,
): Group {
  const pot = stands(flowerPot(kit, parent));
  pot.name = 'orchard-place-supported-pot';
  pot.position.set(x, y, z);
  pot.scale.setScalar(0.32);
  rodBetween(kit, pot, bark, [0, 0.9, 0], [0.05, 2.3, 0], 0.06);
  const sprig = leafSprig(kit, pot, leaves);
  sprig.position.set(0.05, 2.2, 0.1);
  sprig.scale.setScalar(2.1);
  return pot;
}

/** A low crate with two fruits. */
export function produceCrate(
  kit: MeshKit,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  variant = 0,
): Group {
  const crate = stands(orchardBasket(kit, parent, 1.15));
  crate.name = 'orchard-place-produce-crate';
  crate.position.set(x, y, z);
  for (const part of [...crate.children]) if (part.position.y > CRATE_HEIGHT) part.removeFromParent();
  for (const side of SIDES) {
    const fruit = orchardFruit(kit, crate, variant);
    fruit.position.set(0.25 * side, 0.32, 0.05 * side);
    fruit.rotation.y = side;
    fruit.scale.setScalar(0.72);
  }
  return crate;
}

export function raisedBed(
  kit: MeshKit,
  parent: Object3D,
  x: number,
  z: number,
  width: number,
  depth: number,
): void {
  const { thick, high } = BORDER;
  kit.box(parent, wood, x, 0.08, z, width, 0.16, depth, 0.03);
  kit.box(parent, soil, x, BED_SOIL - 0.05, z, width - 0.1, 0.1, depth - 0.1, 0.03);
  for (const side of SIDES) {
    const [dx, dz] = [(side * (width - thick)) / 2, (side * (depth - thick)) / 2];
    kit.box(parent, BOARD, x, high / 2, z + dz, width, high, thick, 0.03);
    kit.box(parent, 0xb98f5e, x + dx, high / 2, z, thick, high, depth - 2 * thick, 0.03);
  }
}

/** A seedling in the ground. */
export function seedling(kit: MeshKit, parent: Object3D, x: number, y: number, z: number, size = 1): void {
  rodBetween(kit, parent, 0x7a9f5f, [x, y, z], [x, y + 0.22 * size, z], 0.02);
  for (const side of SIDES) {
    const at: Point = [x + 0.08 * side * size, y + 0.24 * size, z];
    ball(kit, parent, 0x8fba68, at, 0.11, 0.035, 0.06, { far: true }).rotation.z = 0.5 * side;
  }
}
