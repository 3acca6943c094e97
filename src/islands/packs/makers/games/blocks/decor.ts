// The toy yard around the castle: a few small towers stand in the grass.

import { MAKER_COLORS } from '../../pieces';
import type { MakerDecor } from '../../setting/decor';

const { floor } = Math;

export const decor: MakerDecor = {
  extras(kit, parent) {
    for (let t = 0; t < 4; t++) {
      const [x, z] = [4.8 + 0.62 * (t % 2), -9.5 + 0.65 * floor(t / 2)];
      kit.box(parent, MAKER_COLORS[t], x, 0.29, z, 0.6, 0.68, 0.6, 0.05);
      kit.cone(parent, 0xaa96ce, x, 0.85, z, 0.44, 0.44);
    }
  },
};
