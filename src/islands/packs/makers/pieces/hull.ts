// The hull that the boat, the barge and the boat in the lock share.

import type { Group, Object3D } from 'three';
import { type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { indexedGeometry, SIDES, TAU } from '../../../../world/kit/shapes';

/** The rings of the hull, up the outside, over the rim and down the inside: half length, half width and height. */
const HULL_RINGS = [
  [0.9, 0.29, -0.5],
  [1.32, 0.57, -0.13],
  [1.4, 0.63, 0.18],
  [1.25, 0.48, 0.16],
  [1.12, 0.39, -0.1],
] as const;

const HULL_SIDES = 64;
/** How much higher the rim is at an angle around the hull: bow and stern rise. */
const sheer = (angle: number) => 0.13 * Math.abs(Math.cos(angle)) ** 8;

export function openHull(kit: MeshKit, parent: Object3D): Group {
  const hull = kit.group(parent);
  const positions: number[] = [];
  const indices: number[] = [];
  HULL_RINGS.forEach(([length, width, y], ring) => {
    for (let j = 0; j < HULL_SIDES; j++) {
      const angle = (j / HULL_SIDES) * TAU;
      positions.push(Math.cos(angle) * length, y + sheer(angle), Math.sin(angle) * width);
      if (!ring) continue;
      const below = (ring - 1) * HULL_SIDES;
      const here = ring * HULL_SIDES;
      const next = (j + 1) % HULL_SIDES;
      indices.push(below + j, here + j, below + next, below + next, here + j, here + next);
    }
  });
  kit.mesh(hull, 0x276d79, indexedGeometry(positions, indices), 0, 0, 0).name = 'open-hull-wall';
  const rim = Array.from({ length: 65 }, (_, j): Point => {
    const angle = (j / 64) * TAU;
    return [1.34 * Math.cos(angle), 0.18 + sheer(angle), 0.555 * Math.sin(angle)];
  });
  tubeAlong(kit, hull, 0xf2ce87, rim, 0.065, 64, 6).name = 'raised-gunwale';
  const deck = kit.group(hull);
  deck.name = 'recessed-deck';
  for (let i = -3; i <= 3; i++) {
    const x = 0.3 * i;
    const width = 0.77 * Math.sqrt(1 - (x / 1.22) ** 2);
    kit.box(deck, 0xb77e4d, x, -0.085, 0, 0.285, 0.07, width, 0.02);
  }
  for (const x of [-0.83, 0.7]) kit.box(hull, 0xd9a566, x, 0.08, 0, 0.16, 0.06, 0.84, 0.02);
  for (const side of SIDES) kit.box(hull, 0xf2ce87, 1.23 * side, 0.25, 0, 0.22, 0.08, 0.28, 0.03);
  return hull;
}
