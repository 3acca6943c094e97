// The marble run's station on the island, on a board.

import { STUDIO_WOOD } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  scale: 0.68,
  furnish(kit, root) {
    kit.box(root, STUDIO_WOOD, 0, 0.02, 0, 2.75, 0.04, 1.1, 0.015);
  },
};
