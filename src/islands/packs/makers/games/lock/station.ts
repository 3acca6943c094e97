// The lock's station on the island, in a canal of its own.

import { flatPath, type Spot } from '../../map/grounds';
import type { MakerStation } from '../../map/stations';

const WATER = 0x4b9caf;
const LOCK_CANAL: readonly Spot[] = [
  [1.7, -3.5],
  [3, -2.25],
  [3.8, -0.5],
];

export const station: MakerStation = {
  ground(kit, island) {
    flatPath(kit, island, LOCK_CANAL, WATER, 0.58, 0.6);
  },
};
