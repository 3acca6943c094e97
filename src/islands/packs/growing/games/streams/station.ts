// The station on the map: a water wheel between two channels.

import type { Station } from '../../map/station';
import { ORCHARD_PALETTE, orchardTree, spokedWheel } from '../../props';

export const station: Station = {
  x: 0,
  z: -3.5,
  furnish(kit, station, animate) {
    for (const side of [-1, 1]) {
      orchardTree(kit, station, 0.36).position.set(0.85 * side, 0, -0.35);
      kit.box(station, 0x95b8b5, 0.85 * side, 0.06, 0.45, 0.34, 0.14, 1, 0.04);
      kit.box(station, ORCHARD_PALETTE.water, 0.85 * side, 0.11, 0.45, 0.2, 0.08, 0.94, 0.03);
      kit.box(station, ORCHARD_PALETTE.wood, 0, 0.4, 0.3 + 0.16 * side, 0.12, 0.9, 0.1, 0.04);
    }
    const wheel = spokedWheel(kit, station, 0.55);
    wheel.position.set(0, 0.75, 0.3);
    animate(wheel, time => {
      wheel.rotation.z = 0.3 * time;
    });
  },
};
