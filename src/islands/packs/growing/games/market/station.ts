// The station on the map: a stall, and the cart in front of it.

import type { Station } from '../../map/station';
import { ORCHARD_PALETTE, orchardCart } from '../../props';

export const station: Station = {
  x: 3,
  z: 1.5,
  furnish(kit, station) {
    for (const side of [-1, 1])
      kit.box(station, ORCHARD_PALETTE.wood, 0.95 * side, 0.95, -0.4, 0.11, 1.9, 0.11, 0.04);
    for (let i = 0; i < 6; i++) {
      const slat = kit.box(
        station,
        i % 2 ? 0x9fb77d : 0xedd5a3,
        -0.95 + 0.38 * i,
        1.95,
        -0.3,
        0.38,
        0.12,
        1.1,
        0.05,
      );
      slat.rotation.x = 0.2;
    }
    kit.box(station, ORCHARD_PALETTE.cream, 0, 0.45, -0.4, 1.8, 0.8, 0.5, 0.06);
    kit.box(station, ORCHARD_PALETTE.wood, 0, 0.88, -0.38, 2, 0.1, 0.62, 0.04);
    const { root } = orchardCart(kit, station);
    root.position.set(0, 0, 0.5);
    root.scale.setScalar(0.65);
  },
};
