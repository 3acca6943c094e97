// The station on the map: organ pipes under a bell.

import { SIDES } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import { type BuildStation, CREAM } from '../../map/Station';

export const station: BuildStation = s => {
  s.box(0xb0b7d4, [0, 0.05, -0.1], 2.05, 0.22, 1.3);
  s.box(CREAM, [0, -0.02, 0.68], 1.3, 0.1, 0.32);
  for (const side of SIDES) s.column(0.92 * side, -0.45, 2.6);
  s.box(s.colour, [0, 2.6, -0.45], 2.15, 0.2, 0.3);
  for (let i = 0; i < 5; i++) {
    const height = 1.1 + 0.19 * Math.abs(i - 2);
    const x = 0.3 * (i - 2);
    s.kit.cylinder(s.group, SKY_COLORS[i + 1], x, 0.16 + height / 2, -0.15, 0.11, 0.12, height);
    s.kit.torus(s.group, CREAM, x, 0.16 + height, -0.15, 0.11, 0.03).rotation.x = Math.PI / 2;
  }
  return s.model('bell', [0, 2.12, -0.4], 0.48, 0xe5be5f);
};
