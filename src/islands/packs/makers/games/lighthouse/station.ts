// The lighthouse's station on the island: its rock, and the keeper's hut.

import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  scale: 0.85,
  furnish(kit, root) {
    kit.sphere(root, 0x9aa3a5, 0, 0, 0.1, 1.3, 0.28, 1.1);
    kit.box(root, 0xf0dfbd, 0.85, 0.45, 0.1, 0.55, 0.5, 0.5, 0.05);
    kit.cone(root, 0xc9705f, 0.85, 0.88, 0.1, 0.48, 0.4);
  },
  idle(movers, animate) {
    for (const mover of movers)
      animate(mover, time => {
        mover.rotation.y = 0.25 * time;
      });
  },
};
