// The puzzle's station on the island, on a stand.

import { SIDES } from '../../../../../world/kit/shapes';
import { STUDIO_WOOD } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  furnish(kit, root) {
    for (const side of SIDES) {
      kit.box(root, STUDIO_WOOD, 0.9 * side, 0.2, 0.1, 0.12, 0.4, 0.7, 0.04);
      kit.box(root, STUDIO_WOOD, 0.9 * side, 0.04, 0.1, 0.26, 0.08, 0.85, 0.03);
    }
    kit.box(root, STUDIO_WOOD, 0, 0.06, 0.28, 2.2, 0.1, 0.45, 0.03);
  },
};
