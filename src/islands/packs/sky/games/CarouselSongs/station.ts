// The station on the map: the carousel with its riders.

import { TAU } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import type { BuildStation } from '../../map/Station';

export const station: BuildStation = s => {
  s.drum(0xe1acc9, [0, 0.02, 0], 1.15, 0.18);
  for (let i = 0; i < 12; i++) {
    const angle = (i / 12) * TAU;
    s.kit.sphere(s.group, 0xffd777, 1.1 * Math.cos(angle), 0.14, 1.1 * Math.sin(angle), 0.07);
  }
  const carousel = s.model('carousel', [0, 0.9, 0], 1.2, 0xd77ea6);
  [0, 1, 2, 0].forEach((variant, k) => {
    const rider = s.kit.model('animal', SKY_COLORS[k], variant);
    // Nobody sits on a seat of its own colour, which would hide it.
    const angle = ((k + 1) * TAU) / 4;
    rider.position.set(0.65 * Math.cos(angle), -0.12, 0.65 * Math.sin(angle));
    rider.rotation.y = TAU / 4 - angle;
    rider.scale.setScalar(0.36);
    carousel.add(rider);
  });
  return carousel;
};
