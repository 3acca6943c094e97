// The station on the map: a kitchen between two chimneys, under the sun.

import { SIDES } from '../../../../../world/kit/shapes';
import { type BuildStation, CREAM, PINK, WALL } from '../../map/Station';

export const station: BuildStation = s => {
  s.house(WALL, 0, -0.35, 1.7, 1.25, 1);
  for (const side of SIDES) s.roundTower(0x89b4ca, PINK, 0.88 * side, -0.35, 1.45);
  s.box(0x7a8fa5, [0, 0.75, 0.14], 0.95, 0.5, 0.08, 0.05);
  s.box(CREAM, [0, 0.28, 0.5], 1.3, 0.7, 0.4, 0.08);
  s.model('bowl', [0, 0.72, 0.5], 0.28);
  s.kit.cloud(s.kit.group(s.group, -0.35, 1.65, -0.35), 0xf3f5ea);
  return s.model('sun', [0.5, 2.2, -0.2], 0.44);
};
