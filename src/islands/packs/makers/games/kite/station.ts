// The kite's station on the island, with three balls beside it.

import type { MakerStation } from '../../map/stations';
import { MAKER_COLORS } from '../../pieces';

export const station: MakerStation = {
  furnish(kit, root) {
    [-0.3, 0, 0.3].forEach((z, i) => {
      kit.sphere(root, MAKER_COLORS[i], 1, 0.1, z, 0.1);
    });
  },
};
