// The station on the map: the cider press.

import type { Station } from '../../map/station';
import { ORCHARD_PALETTE, spokedWheel } from '../../props';

export const station: Station = {
  x: -3,
  z: 1.6,
  furnish(kit, station, animate) {
    kit.box(station, 0x9b8063, 0, 0.05, 0, 1.9, 0.12, 1.4, 0.05);
    for (const side of [-1, 1])
      kit.box(station, ORCHARD_PALETTE.wood, 0.72 * side, 0.9, 0, 0.16, 1.65, 0.2, 0.05);
    kit.box(station, ORCHARD_PALETTE.wood, 0, 1.68, 0, 1.75, 0.18, 0.26, 0.06);
    kit.cylinder(station, 0xc19965, 0, 0.4, 0, 0.55, 0.47, 0.58);
    for (const y of [0.25, 0.55]) kit.torus(station, 0x7d6247, 0, y, 0, 0.53, 0.03).rotation.x = Math.PI / 2;
    kit.cylinder(station, 0x8e949c, 0, 1.35, 0, 0.07, 0.07, 1.2);
    kit.cylinder(station, ORCHARD_PALETTE.cream, 0, 0.78, 0, 0.42, 0.42, 0.1);
    const wheel = spokedWheel(kit, station, 0.35);
    wheel.position.set(0, 2, 0.19);
    animate(wheel, time => {
      wheel.rotation.z = 0.3 * Math.sin(0.4 * time);
    });
  },
};
