// The station on the map: clouds on their plinths.

import { BLUE, type BuildStation, CREAM } from '../../map/Station';

export const station: BuildStation = s => {
  s.house(0xa7c7d7, 0, -0.7, 1.9, 1.4, 0.15);
  s.awning(1.6, 0x8ab5ca);
  [0, 1, 2].forEach(variant => {
    const x = 0.66 * (variant - 1);
    s.drum(CREAM, [x, 0.2, 0.45], 0.23, 0.5);
    s.model('cloud', [x, 0.62, 0.45], 0.36, 0xf7f3ed, variant);
  });
  return s.model('cloud', [0, 2.3, -0.1], 0.6, BLUE, 1);
};
