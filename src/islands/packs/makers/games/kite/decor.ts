// The toy yard around the kite: two poles with pennants.

import { MAKER_COLORS } from '../../pieces';
import type { MakerDecor } from '../../setting/decor';
import { YARD_WOOD } from '../../setting/yardColours';

export const decor: MakerDecor = {
  extras(kit, parent) {
    for (const [x, z] of [
      [-3.6, -10],
      [4, -11],
    ]) {
      kit.cylinder(parent, YARD_WOOD, x, 1.55, z, 0.06, 0.09, 3.2).name = 'toy-yard-pole';
      kit.box(parent, YARD_WOOD, x + 0.45, 3.13, z, 1.2, 0.08, 0.08, 0.03).name = 'toy-yard-pole';
      for (let r = 0; r < 4; r++) {
        const pennant = kit.group(parent, x + 0.15 + 0.22 * r, 3.1 - 0.08 * r, z);
        pennant.name = 'toy-yard-pennant';
        kit.box(pennant, MAKER_COLORS[r], 0, -0.3, 0, 0.2, 0.6, 0.04, 0.02);
      }
    }
  },
};
