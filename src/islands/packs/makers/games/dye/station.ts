// The dyer's station on the island: the cloths, and three pots of dye.

import { STUDIO_CREAM, STUDIO_WOOD } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';
import { MAKER_COLORS } from '../../pieces';

export const station: MakerStation = {
  scale: 0.64,
  furnish(kit, root) {
    kit.box(root, STUDIO_WOOD, -1, 0.03, 0.75, 0.85, 0.06, 0.36, 0.02);
    [-1.25, -1, -0.75].forEach((x, i) => {
      kit.cylinder(root, MAKER_COLORS[i], x, 0.18, 0.75, 0.11, 0.13, 0.3);
      kit.torus(root, STUDIO_CREAM, x, 0.33, 0.75, 0.11, 0.025).rotation.x = Math.PI / 2;
    });
  },
};
