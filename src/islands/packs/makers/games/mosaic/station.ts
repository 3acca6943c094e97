// The mosaic's station on the island, between two flower beds.

import { SIDES } from '../../../../../world/kit/shapes';
import { STUDIO_WOOD } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';
import { MAKER_COLORS } from '../../pieces';

export const station: MakerStation = {
  scale: 0.68,
  furnish(kit, root) {
    for (const side of SIDES) {
      const x = 1.18 * side;
      kit.box(root, STUDIO_WOOD, x, 0.13, -0.25, 0.38, 0.26, 1.15, 0.04);
      for (let i = 0; i < 4; i++) {
        const z = -0.66 + 0.27 * i;
        kit.sphere(root, 0x80a373, x, 0.27, z, 0.14, 0.08, 0.12);
        kit.box(root, MAKER_COLORS[i], x, 0.36, z, 0.16, 0.05, 0.16, 0.02);
      }
    }
  },
};
