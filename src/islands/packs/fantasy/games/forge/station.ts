// The crown on the anvil, and the hammer.

import type { DragonStation } from '../../map';

export const station: DragonStation = {
  x: 0,
  z: 2.4,
  props: [
    { model: 'crown', at: [0, 0.8, 0] },
    { model: 'hammer', at: [0.8, 0.5, 0], lean: -0.5 },
  ],
  furnish: (kit, station) => kit.box(station, 0x86919b, 0, 0.4, 0, 1.5, 0.7, 1),
};
