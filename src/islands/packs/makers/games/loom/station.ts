// The loom's station on the island, under a canopy, with yarn.

import { STUDIO_WOOD, studioFrame } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';
import { MAKER_COLORS } from '../../pieces';

export const station: MakerStation = {
  furnish(kit, root) {
    studioFrame(kit, root, 0xbd91b1);
    kit.box(root, STUDIO_WOOD, -0.44, 0.05, -0.85, 1.1, 0.08, 0.35, 0.03);
    [-0.8, -0.44, -0.08].forEach((x, i) => {
      kit.cylinder(root, MAKER_COLORS[i], x, 0.25, -0.85, 0.12, 0.12, 0.35);
      for (const y of [0.09, 0.43]) kit.cylinder(root, STUDIO_WOOD, x, y, -0.85, 0.15, 0.15, 0.04);
    });
  },
};
