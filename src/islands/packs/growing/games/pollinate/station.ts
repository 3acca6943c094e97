// The station on the map: a hive, and the bee over its flowers.

import { GROUND_BELOW, type Station } from '../../map/station';
import { ORCHARD_PALETTE, orchardBee, orchardFlower } from '../../props';

export const station: Station = {
  x: 3,
  z: -2.3,
  furnish(kit, station, animate) {
    for (let i = 0; i < 4; i++)
      kit.box(station, 0xe0b55e, 0, 0.16 + 0.27 * i, -0.25, 0.95 - 0.06 * i, 0.25, 0.8 - 0.05 * i, 0.08);
    kit.box(station, 0xb98d55, 0, 1.26, -0.25, 1.05, 0.14, 0.9, 0.06);
    kit.sphere(station, 0x75604e, 0, 0.17, 0.16, 0.14, 0.06, 0.03);
    for (const { x, colour } of [
      { x: -0.65, colour: 0xdca1c1 },
      { x: 0.65, colour: 0xecc8ac },
    ]) {
      kit.cylinder(station, ORCHARD_PALETTE.leaf, x, 0.25, 0.55, 0.03, 0.03, 0.5);
      orchardFlower(kit, station, colour).position.set(x, 0.6, 0.57);
    }
    const bee = orchardBee(kit, station);
    bee.scale.setScalar(0.5);
    animate(bee, time => {
      bee.position.set(0.2 + 0.3 * Math.sin(0.7 * time), 1.65 - GROUND_BELOW + 0.05 * Math.sin(2 * time), 0);
    });
  },
};
