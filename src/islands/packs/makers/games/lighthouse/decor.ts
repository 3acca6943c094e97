// The harbour around the lighthouse: the rock that it stands on.

import type { MakerDecor } from '../../setting/decor';

export const decor: MakerDecor = {
  furnish(kit, world) {
    kit.cylinder(world, 0xa9a494, 0, 0.15, -2, 1.5, 2, 0.7);
  },
};
