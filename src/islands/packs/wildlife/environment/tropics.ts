// Large tropical flowers. Each plant is one unit high, stands on its origin and looks along +z.

import { Group, type Object3D } from 'three';
import { ball, type Point, tubeAlong, wreath } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import type { JungleKit } from './JungleKit';

const { PI } = Math;
const FAR = { far: true };
const GREENS = [0x3f8a45, 0x5da04a, 0x78b550];

/** A broad leaf that rises from a point, leans to the side and shows its face to the child. */
function paddle(
  kit: JungleKit,
  parent: Object3D,
  at: Point,
  lean: number,
  size: number,
  colour: number,
): void {
  const stem = kit.c.group(parent, ...at);
  stem.rotation.z = -lean;
  stem.rotation.x = 0.25;
  kit.leaf(stem, 0, 0.65 * size, 0, colour, size).rotation.x = PI / 2 - 0.2;
}

/** The blossoms of a hibiscus: [x, y, size]. */
const BLOSSOMS = [
  [-0.26, 0.5, 1],
  [0.27, 0.64, 0.85],
  [0.04, 0.26, 0.72],
] as const;

/** A bush with wide open blossoms. */
export function hibiscus(kit: JungleKit, petals: number, heart: number): Group {
  const { c } = kit;
  const bush = new Group();
  for (let k = 0; k < 9; k++)
    paddle(kit, bush, [0.05 * (k - 4), 0, -0.1 + 0.05 * (k % 3)], 0.27 * (k - 4), 0.56, GREENS[k % 3]);
  for (const [x, y, size] of BLOSSOMS) {
    const blossom = c.group(bush, x, y, 0.3);
    blossom.scale.setScalar(size);
    blossom.rotation.set(-0.25, 0.5 * x, x);
    wreath(5, 0.13, (px, py) => ball(c, blossom, petals, [px, py, 0], 0.115, 0.14, 0.03, FAR));
    wreath(5, 0.05, (px, py) => ball(c, blossom, heart, [px, py, 0.025], 0.035, 0.06, 0.015, FAR));
    kit.stalk(blossom, 0xffe08a, [0.03, 0.05, 0.19], 0.016);
    ball(c, blossom, 0xffc93c, [0.03, 0.05, 0.19], 0.03, 0.03, 0.04, FAR);
  }
  return kit.merge(bush);
}

/** Bright, beak-shaped flowers on both sides of a high stem, between large leaves. */
export function heliconia(kit: JungleKit, colour: number): Group {
  const { c } = kit;
  const plant = new Group();
  [-0.75, -0.35, 0.3, 0.7].forEach((lean, k) => {
    paddle(kit, plant, [0.1 * lean, 0, -0.12], lean, 0.72 - 0.06 * (k % 2), GREENS[k % 3]);
  });
  const stem: Point[] = [
    [0, 0, 0],
    [0.04, 0.5, 0.06],
    [-0.03, 0.98, 0.1],
  ];
  tubeAlong(c, plant, colour, stem, 0.02, 8, 6);
  for (let k = 0; k < 6; k++) {
    const side = SIDES[k % 2];
    const [y, size] = [0.42 + 0.1 * k, 1 - 0.1 * k];
    const beak = c.group(plant, 0.02, y, 0.08);
    beak.rotation.z = -0.95 * side;
    ball(c, beak, colour, [0, 0.14 * size, 0], 0.055 * size, 0.17 * size, 0.05 * size, FAR);
    ball(c, beak, 0xffd24a, [0, 0.28 * size, 0], 0.024 * size, 0.06 * size, 0.024 * size, FAR);
  }
  return kit.merge(plant);
}
