// The station on the map: a kite over a round lawn.

import { type BuildStation, CREAM } from '../../map/Station';

export const station: BuildStation = s => {
  s.drum(0x91b286, [0, 0, 0.2], 0.92, 0.12);
  s.awning(1.4, 0x7eb997);
  s.box(CREAM, [-0.3, 0.3, 0.35], 0.8, 0.12, 0.32);
  for (const x of [-0.58, -0.02]) s.box(CREAM, [x, 0.15, 0.35], 0.1, 0.28, 0.28, 0.03);
  s.model('wheel', [0.55, 0.28, 0.6], 0.38, 0xd4ae77);
  s.kit.cylinder(s.group, CREAM, 0.28, 1.1, 0.35, 0.015, 0.015, 1.7).rotation.set(-0.35, 0, 0.33);
  return s.model('kite', [0, 2.35, -0.05], 0.74, 0xe585a5);
};
