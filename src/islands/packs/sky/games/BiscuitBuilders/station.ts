// The station on the map: a biscuit house.

import { SIDES } from '../../../../../world/kit/shapes';
import { type BuildStation, CREAM } from '../../map/Station';

export const station: BuildStation = s => {
  s.box(CREAM, [0, 0, 0], 2.2, 0.14, 1.6);
  for (let i = 0; i < 3; i++) {
    const y = 0.3 + 0.42 * i;
    s.model('biscuit', [0, y, 0], 1.6, 0xe7ba7c, i).scale.z = 2;
    s.model('cream', [0, y + 0.2, 0], 1.2);
  }
  s.model('roof', [0, 1.72, 0], 1.35, 0xd78ba7);
  s.model('door', [0, 0.28, 0.72], 0.9);
  for (const side of SIDES) s.model('window', [0.62 * side, 0.34, 0.72], 0.8);
  return s.model('star', [0, 2.3, 0], 0.42, 0xf1c14a);
};
