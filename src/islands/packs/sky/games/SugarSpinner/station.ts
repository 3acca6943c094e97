// The station on the map: the counter of the candyfloss.

import { AMBER, BLUE, type BuildStation } from '../../map/Station';

export const station: BuildStation = s => {
  s.box(0xe0b69b, [0, 0.25, 0.2], 1.7, 0.6, 0.8, 0.1);
  s.awning(1.75, 0xdf80ac);
  s.model('spinner', [-0.2, 0.95, 0.2], 0.6, 0xdd8bb0);
  s.model('seed', [0.5, 0.66, 0.35], 0.4, BLUE);
  s.model('seed', [0.7, 0.66, 0.1], 0.4, AMBER);
  return s.model('sugar', [0.68, 2.2, -0.1], 0.65, 0x9adbe6);
};
