// The castle's station on the island, behind its path.

import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  furnish(kit, root) {
    for (let i = -2; i <= 2; i++) kit.box(root, 0xd8c19a, 0.4 * i, 0.025, 0.85, 0.36, 0.05, 0.45, 0.02);
  },
};
