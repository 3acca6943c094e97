// The train's station on the island, in front of a railway station.

import { SIDES } from '../../../../../world/kit/shapes';
import { STUDIO_CREAM } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  furnish(kit, root) {
    kit.box(root, 0xdfb589, 0, 0.72, -0.9, 1.8, 1.4, 0.9, 0.06);
    kit.box(root, 0xc48b78, 0, 1.5, -0.9, 2.1, 0.17, 1.3, 0.06);
    kit.box(root, 0x8aacae, 0, 0.45, -0.44, 0.42, 0.85, 0.06, 0.02);
    for (const side of SIDES) kit.box(root, STUDIO_CREAM, 0.58 * side, 0.85, -0.44, 0.38, 0.42, 0.06, 0.02);
  },
};
