// The music box's station on the island, under chimes.

import { SIDES } from '../../../../../world/kit/shapes';
import { STUDIO_CREAM, STUDIO_WOOD } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  furnish(kit, root) {
    for (const side of SIDES) kit.box(root, STUDIO_WOOD, 1.1 * side, 1.1, -0.9, 0.11, 2.2, 0.11, 0.04);
    kit.sphere(root, 0xb69bc0, 0, 2.25, -0.9, 1.35, 0.21, 0.75);
    kit.box(root, STUDIO_WOOD, 0, 2, -0.9, 2.1, 0.07, 0.07, 0.03);
    for (let j = 0; j < 5; j++) {
      const length = 0.3 + 0.06 * j;
      const x = 0.35 * (j - 2);
      kit.cylinder(root, STUDIO_CREAM, x, 1.92, -0.9, 0.01, 0.01, 0.14);
      kit.cylinder(root, 0xd9b86a, x, 1.85 - length / 2, -0.9, 0.04, 0.04, length);
    }
  },
};
