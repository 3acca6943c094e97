// The dyer's workshop: cloths on a line, bowls of dye, and a mat full of splashes.

import { tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { makerColor, PRIMARY_DYE_COLORS, SECONDARY_DYE_COLORS } from '../../pieces';
import type { MakerDecor, Showpiece } from '../../setting/decor';
import { CORD, CREAM, cloth, colour, LIGHT_WOOD, table, WOOD } from '../../setting/furniture';

const { cos, sin } = Math;

/** The cloths behind the tub have no colour yet, so that the child looks for the one that the recipe shows. */
const UNDYED = 0xe0d2b8;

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

export const decor: MakerDecor = {
  wall: 0x74aed0,
  mat: {
    hem: 0x5f7fb0,
    cloth: 0xf4e8cb,
    draw({ halfWidth, dot }) {
      const [red, blue, yellow] = PRIMARY_DYE_COLORS;
      const [purple, green, orange] = SECONDARY_DYE_COLORS;
      // Yellow lies among the others: a yellow puddle by itself would not look like paint.
      const dyes = [red, blue, green, purple, yellow, orange];
      for (let k = 0; k < 16; k++) {
        const [x, z] = [halfWidth * 0.82 * sin(2.1 * k + 0.4), 2.6 * sin(3.3 * k + 1)];
        const size = 0.16 + 0.13 * (k % 4);
        dot(dyes[k % 6], x, z, size);
        for (let drop = 0; drop < 4; drop++)
          dot(dyes[k % 6], x + 1.5 * size * sin(k + 1.6 * drop), z + 1.5 * size * cos(k + 1.6 * drop), 0.05);
      }
    },
  },
  stock(kit, item, colour) {
    kit.cylinder(item, colour, 0, 0.24, 0, 0.22, 0.22, 0.48);
    kit.cylinder(item, CREAM, 0, 0.51, 0, 0.24, 0.24, 0.09);
  },
  showpieces: [cloths(0), cloths(3)],
  furnish(kit, world) {
    for (const side of SIDES) kit.cylinder(world, WOOD, 4 * side, 2.2, -5.4, 0.07, 0.1, 4.4);
    tubeAlong(
      kit,
      world,
      CORD,
      [
        [-4, 4.35, -5.4],
        [0, 4.22, -5.4],
        [4, 4.35, -5.4],
      ],
      0.025,
    );
    for (let k = 0; k < 6; k++) {
      cloth(kit, world, UNDYED, 1.15 * (k - 2.5), 4.25, -5.38, k % 2 ? 0.04 : -0.04);
      for (const side of SIDES)
        kit.box(world, LIGHT_WOOD, 1.15 * (k - 2.5) + 0.28 * side, 4.26, -5.32, 0.05, 0.2, 0.08, 0.01);
    }
    const top = table(kit, world, -3.8, -2.5);
    for (let k = 0; k < 3; k++) {
      kit.cylinder(top, 0xf0dfbf, 0.7 * (k - 1), 0.2, 0, 0.27, 0.21, 0.4);
      kit.cylinder(top, colour(k), 0.7 * (k - 1), 0.39, 0, 0.23, 0.23, 0.04);
    }
  },
};
