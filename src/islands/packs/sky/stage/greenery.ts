// What grows in the cloud city: little round trees, bowls of flowers, and garlands along roofs and edges.

import { ball, type Point } from '../../../../world/kit/drawn';
import { TAU } from '../../../../world/kit/shapes';
import type { Site } from './furniture';

/** Four shades of a tree's crown, and the colour of the fruit or blossoms in it. */
export const LEAVES = {
  green: [0x6fbf72, 0x62b06b, 0x85cd7b, 0x9bd888, 0xf4805f],
  lime: [0x9ccf5e, 0x8cc356, 0xb0db6e, 0xc2e583, 0xffc94d],
  blossom: [0xf7a8c4, 0xf095b6, 0xfbbdd2, 0xffd3e0, 0xffffff],
} as const;

const BLOSSOMS = [0xff9fbd, 0xffd25e, 0xffffff, 0xb99af0];
/** The balls of a crown: x, y, z and radius, as parts of the tree's height. */
const CROWN = [
  [0, 0.72, 0, 0.62],
  [-0.42, 0.56, 0.1, 0.46],
  [0.42, 0.58, 0.12, 0.48],
  [0.1, 0.95, 0.1, 0.44],
] as const;
const FRUIT = [
  [-0.5, 0.62, 0.52],
  [0.12, 0.68, 0.66],
  [0.6, 0.66, 0.52],
  [0.25, 1, 0.5],
  [-0.2, 0.9, 0.52],
] as const;

export function roundTree(
  { kit, root }: Site,
  x: number,
  z: number,
  height: number,
  leaves: (typeof LEAVES)[keyof typeof LEAVES],
  base = 0.1,
): void {
  const wide = 0.3 + 0.32 * height;
  const at = ([dx, y, dz]: Point): Point => [x + wide * dx, base + y * height, z + wide * dz];
  kit.cylinder(root, 0xb07c55, x, base + 0.3 * height, z, 0.11, 0.17, 0.6 * height);
  for (const [k, [dx, y, dz, part]] of CROWN.entries()) {
    const r = wide * part;
    ball(kit, root, leaves[k], at([dx, y, dz]), r, 0.9 * r, r, { far: true });
  }
  for (const fruit of FRUIT)
    ball(kit, root, leaves[4], at(fruit), 0.1, 0.1, 0.1, { far: true }).castShadow = false;
}

/** A little green cushion with flowers on it. */
export function posy({ kit, root }: Site, [x, y, z]: Point, size: number, first = 0): void {
  ball(kit, root, 0x7fc46f, [x, y, z], size, 0.7 * size, size, { far: true });
  for (let k = 0; k < 6; k++) {
    const angle = (k * TAU) / 6 + first;
    const out = k % 2 ? 0.75 : 0.45;
    const up = 0.7 * Math.sqrt(1 - out ** 2) + 0.04;
    const flower = [
      x + out * size * Math.sin(angle),
      y + up * size,
      z + out * size * Math.cos(angle),
    ] as const;
    const [colour, r] = [BLOSSOMS[(k + first) % BLOSSOMS.length], 0.26 * size];
    ball(kit, root, colour, flower, r, r, r, { far: true }).castShadow = false;
  }
}

/** A row of leaves from point to point, with blossoms among them. */
export function garland({ kit, root }: Site, from: Point, to: Point, size: number): void {
  const count = Math.round(Math.hypot(...to.map((end, i) => end - from[i])) / (1.25 * size));
  for (let k = 0; k <= count; k++) {
    const [x, y, z] = from.map((start, i) => start + ((to[i] - start) * k) / count);
    const r = size * [1, 0.8, 0.92][k % 3];
    const hang = k % 2 ? 0.3 * size : 0;
    ball(kit, root, k % 2 ? 0x79bf6b : 0x8fce78, [x, y - hang, z], r, r, r, { far: true }).castShadow = false;
    const flower = [x + 0.3 * size, y + 0.45 * size - hang, z + 0.75 * size] as const;
    ball(kit, root, BLOSSOMS[k % BLOSSOMS.length], flower, 0.42 * size, 0.42 * size, 0.3 * size, {
      far: true,
    }).castShadow = false;
  }
}
