// The robot's station on the island, on checkered tiles.

import { STUDIO_CREAM } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  furnish(kit, root) {
    for (let i = 0; i < 6; i++) {
      const [column, row] = [i % 3, Math.floor(i / 3)];
      const colour = (column + row) % 2 ? 0xd6c8a7 : STUDIO_CREAM;
      kit.box(root, colour, 0.6 * (column - 1), 0.02, row ? 0.325 : -0.325, 0.56, 0.04, 0.6, 0.015);
    }
  },
  idle(movers, animate) {
    movers.forEach((arm, j) => {
      animate(arm, time => {
        arm.rotation.z = 0.13 * Math.sin(1.3 * time + j);
      });
    });
  },
};
