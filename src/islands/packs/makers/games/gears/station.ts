// The gears' station on the island, in front of a shed.

import { SIDES } from '../../../../../world/kit/shapes';
import type { MakerStation } from '../../map/stations';
import { gearStride, rollGears } from './workpiece';

export const station: MakerStation = {
  furnish(kit, root) {
    for (const side of SIDES) kit.box(root, 0x85674a, 1.15 * side, 1.05, -0.6, 0.14, 2.1, 0.14, 0.04);
    kit.box(root, 0xb58a61, 0, 1, -0.72, 2.3, 1.9, 0.1, 0.04);
    kit.box(root, 0x5f8f8c, 0, 2.15, -0.35, 2.7, 0.12, 1.1, 0.05).rotation.x = 0.15;
  },
  idle(movers, animate) {
    const [first, ...others] = movers;
    // All gears roll equally far, so that their teeth mesh.
    const pace = (0.35 * gearStride(0)) / Math.PI;
    animate(first, time => rollGears(movers, pace * time), ...others);
  },
};
