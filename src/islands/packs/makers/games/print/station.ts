// The printer's station on the island, under a canopy, with prints on a line.

import { STUDIO_WOOD, studioFrame } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';
import { MAKER_COLORS } from '../../pieces';

export const station: MakerStation = {
  furnish(kit, root) {
    studioFrame(kit, root, 0x7eacb1);
    kit.box(root, STUDIO_WOOD, 0, 1.98, -1.02, 1.9, 0.04, 0.04, 0.01);
    [-0.56, 0, 0.56].forEach((x, i) => {
      kit.box(root, 0xfff4de, x, 1.68, -1.01, 0.45, 0.58, 0.03, 0.01);
      kit.sphere(root, MAKER_COLORS[i], x, 1.68, -0.99, 0.12, 0.12, 0.02);
    });
  },
};
