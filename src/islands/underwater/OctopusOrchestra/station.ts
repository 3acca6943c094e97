// The station on the map: the octopus at its drums.

import { ball } from '../../../world/kit/drawn';
import { kit, type ReefStation, tube, wideEyes } from '../station';

export const station: ReefStation = {
  width: 2.6,
  depth: 2.5,
  labelHeight: 2.2,
  build(group, animate) {
    const octopus = kit.group(group);
    ball(kit, octopus, 0xc69fce, [0, 0.9, 0], 0.62, 0.68, 0.52);
    wideEyes(octopus, 0, 1.05, 0.47);
    for (let i = 0; i < 8; i++) {
      const x = Math.cos((i * Math.PI) / 4);
      const z = Math.sin((i * Math.PI) / 4);
      tube(octopus, 0xb58ac3, 0.14, [
        [0, 0.4, 0],
        [0.7 * x, 0.28, 0.7 * z],
        [1.05 * x, 0.4, 1.05 * z],
      ]);
    }
    for (const x of [-0.8, 0.8]) {
      kit.cylinder(group, 0xb39b7b, x, 0.44, 0.8, 0.35, 0.3, 0.5);
      kit.cylinder(group, 0xf1d9aa, x, 0.72, 0.8, 0.37, 0.37, 0.06);
    }
    animate(octopus, time => {
      octopus.rotation.y = 0.07 * Math.sin(0.55 * time);
    });
  },
};
