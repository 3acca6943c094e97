// The potter's station on the island: the pot beside a kiln.

import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  furnish(kit, root) {
    const kiln = kit.group(root, -0.83, 0, -0.72);
    kit.box(kiln, 0xc69777, 0, 0.62, 0, 0.85, 1.24, 0.9, 0.1);
    kit.box(kiln, 0x74685d, 0, 0.52, 0.44, 0.5, 0.6, 0.07, 0.03);
    kit.box(kiln, 0xd9ae83, 0, 1.27, 0, 0.98, 0.12, 1.02, 0.04);
    kit.box(kiln, 0xb28870, 0.15, 1.6, -0.1, 0.26, 0.6, 0.26, 0.04);
    for (const y of [0.15, 0.9, 1.08]) kit.box(kiln, 0x9e795f, 0, y, 0.45, 0.8, 0.03, 0.03, 0.01);
  },
};
