// The station on the map: a friend under the awning.

import { SIDES } from '../../../../../world/kit/shapes';
import { type BuildStation, CREAM } from '../../map/Station';

export const station: BuildStation = s => {
  s.drum(0xdfa2ba, [0, 0, 0.2], 0.85, 0.1);
  s.awning(1.7, 0xb79bd0);
  for (const side of SIDES) {
    s.drum(CREAM, [0.85 * side, 0.15, 0.6], 0.16, 0.42);
    s.model('brush', [0.85 * side, 0.5, 0.6], 0.42, 0x9d82c1);
  }
  s.drum(CREAM, [0, 0.23, 0.25], 0.5, 0.36);
  return s.model('animal', [0, 0.75, 0.25], 0.8, 0x8fd0dc, 1);
};
