// The station on the map: saplings in their pots.

import type { Station } from '../../map/station';
import { flowerPot, ORCHARD_PALETTE, orchardTree } from '../../props';

export const station: Station = {
  x: 0,
  z: 2.8,
  furnish(kit, station) {
    for (const x of [-0.93, 0, 0.93]) {
      const pot = flowerPot(kit, station);
      pot.position.set(x, 0, 0.2);
      pot.scale.setScalar(0.65);
      orchardTree(kit, station, 0.22).position.set(x, 0.58, 0.2);
    }
    kit.box(station, ORCHARD_PALETTE.wood, 0, 0.25, -0.45, 2.8, 0.5, 0.1, 0.04);
  },
};
