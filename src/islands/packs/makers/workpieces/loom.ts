// A loom with its cloth.

import { SIDES } from '../../../../world/kit/shapes';
import { loomTassel, MAKER_COLORS, MAKER_PALETTE, type WorkBuilder } from '../pieces';

const { darkWood, linen, gold } = MAKER_PALETTE;

export const loom: WorkBuilder = (kit, root) => {
  for (const side of SIDES) {
    kit.box(root, darkWood, side, 0.15, 0, 0.14, 3.1, 0.16, 0.04);
    kit.box(root, darkWood, side, -1.4, 0, 0.2, 0.14, 0.9, 0.05);
  }
  for (const y of [-1, 1, 1.7]) kit.box(root, darkWood, 0, y, 0, 2.3, 0.12, 0.14, 0.04);
  // Nine threads from x -0.8 to 0.8. The same places serve the frame and, further down, the cloth.
  const threads = Array.from({ length: 9 }, (_, i) => 0.2 * (i - 4));
  for (const x of threads) kit.cylinder(root, linen, x, 0, 0, 0.012, 0.012, 1.9);

  const cloth = kit.group(root);
  cloth.name = 'woven-cloth';
  // Rows are 0.33 tall and 0.39 apart, which leaves a gap of 0.06 where the threads show. Three
  // colours repeat, so row 3 takes the colour of row 0.
  for (let row = 0; row < 4; row++) {
    const colour = MAKER_COLORS[row % 3];
    const y = 0.67 - 0.39 * row;
    kit.box(cloth, colour, 0, y, 0.1, 1.85, 0.33, 0.15, 0.06);
    for (let i = 0; i < 8; i++) kit.sphere(cloth, colour, -0.77 + 0.22 * i, y, 0.19, 0.09, 0.12, 0.04);
  }
  // The cloth has threads of its own in front of the rows, apart from those on the frame, so they
  // travel along when the cloth moves.
  for (const x of threads) kit.cylinder(cloth, linen, x, 0.075, 0.14, 0.012, 0.012, 1.49);
  for (let c = 0; c < 3; c++)
    loomTassel(kit, cloth, MAKER_COLORS[c]).position.set(0.55 * (c - 1), -1.05, 0.15);

  // Each rope runs from the ring at 1.7 down to 0.82, just below the cloth's top edge. The ropes
  // hang in the root, so moving the cloth does not move them, and they are returned as movers
  // beside it.
  const ropes = SIDES.map(side => {
    kit.torus(root, gold, 0.8 * side, 1.7, 0.18, 0.09, 0.025);
    const rope = kit.cylinder(root, linen, 0.8 * side, 1.26, 0.18, 0.024, 0.024, 0.88);
    rope.name = 'loom-lift-rope';
    return rope;
  });
  return [cloth, ...ropes];
};
