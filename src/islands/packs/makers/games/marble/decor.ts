// The toy yard around the marble run: two bushes, and a second run far behind.

import { SIDES } from '../../../../../world/kit/shapes';
import { MAKER_COLORS } from '../../pieces';
import type { MakerDecor } from '../../setting/decor';
import { bush } from '../../setting/outdoors';
import { YARD_WOOD } from '../../setting/yardColours';

export const decor: MakerDecor = {
  extras(kit, parent) {
    // Plain bushes right behind the run: fruit in the trees would look like marbles.
    for (const x of [-1.4, 2]) bush(kit, parent, [x, -0.1, -7.8], 1.8, 1);
    const frame = kit.group(parent, 4.4, 0, -10);
    for (const side of SIDES) kit.box(frame, YARD_WOOD, 0.8 * side, 1.05, -0.2, 0.12, 2.2, 0.18, 0.04);
    for (let k = 0; k < 3; k++)
      kit.box(frame, MAKER_COLORS[k], 0, 0.4 + 0.7 * k, 0, 1.9, 0.12, 0.55, 0.04).rotation.z =
        k % 2 ? 0.15 : -0.15;
  },
};
