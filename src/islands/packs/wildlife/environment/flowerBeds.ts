// Flowers and toadstools beside the path before the stage: on a tall screen they fill the ground that lies nearest.

import type { Object3D } from 'three';
import { ball, type Point } from '../../../../world/kit/drawn';
import { withoutShadows } from '../../../../world/kit/shapes';
import type { Glade } from './place';

/** The two beds beside the path: [x, z from the front row, size]. */
const BEDS = [
  [-1.75, -0.9, 1],
  [2.05, -1.3, 0.9],
] as const;
/** The numbers of two of the kit's flowers. */
const COLOURS = [3, 4];
/** The flowers of a bed: [x, z, height]. x grows towards the path. */
const FLOWERS = [
  [-0.42, -0.1, 0.62],
  [-0.08, -0.22, 0.82],
  [0.3, -0.12, 0.68],
  [0.02, 0.16, 0.5],
] as const;
const TOADSTOOLS = [
  [0.52, 0.14, 0.3],
  [0.75, 0.02, 0.2],
] as const;
const DOTS = [
  [-0.5, 0.62, 0.56],
  [0.12, 0.8, 0.55],
  [0.6, 0.5, 0.58],
] as const;

export function flowerBeds(glade: Glade, row: number): void {
  const { root, kit, level, apart } = glade;
  BEDS.forEach(([x, z, size], index) => {
    const inwards = -Math.sign(x);
    const bed = kit.c.group(root, x, level, row + z);
    apart.push(bed);
    bed.scale.setScalar(size);
    ball(kit.c, bed, 0x6f9c4a, [0, 0, 0], 0.72, 0.13, 0.42, { far: true });
    FLOWERS.forEach(([flowerX, flowerZ, height], k) => {
      const { root: flower } = kit.flower(COLOURS[(k + index) % COLOURS.length]);
      flower.position.set(flowerX * inwards, 0.05, flowerZ);
      flower.scale.setScalar(height);
      bed.add(flower);
    });
    for (const [stoolX, stoolZ, width] of TOADSTOOLS)
      toadstool(glade, bed, [stoolX * inwards, 0.05, stoolZ], width);
    withoutShadows(bed);
  });
}

function toadstool({ kit }: Glade, bed: Object3D, [x, y, z]: Point, width: number) {
  const { c } = kit;
  const stool = c.group(bed, x, y, z);
  stool.scale.setScalar(width);
  c.cylinder(stool, 0xfbeed2, 0, 0.5, 0, 0.28, 0.36, 1);
  ball(c, stool, 0xe8705f, [0, 1, 0], 0.85, 0.6, 0.85, { far: true });
  for (const [dotX, dotY, dotZ] of DOTS)
    ball(c, stool, 0xfff6e2, [0.85 * dotX, 1 + 0.6 * dotY, 0.85 * dotZ], 0.13, 0.13, 0.1, { far: true });
}
