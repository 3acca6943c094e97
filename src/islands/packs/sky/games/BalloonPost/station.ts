// The station on the map: the post office and its balloon.

import { AMBER, BLUE, type BuildStation, CREAM, PINK, WALL } from '../../map/Station';

export const station: BuildStation = s => {
  s.house(WALL, -0.4, -0.35, 1.2, 1.15, 0.95);
  s.pyramid(0xd6ad75, [-0.4, 1.4, -0.35], 1, 0.65);
  s.window(-0.4, 0.62, 0.15);
  s.box(0xc4a07c, [0.2, 0.02, 0.55], 1.6, 0.14, 0.65);
  [PINK, BLUE, AMBER].forEach((colour, i) => {
    s.model('parcel', [-0.3 + 0.42 * i, 0.22, 0.6], 0.38, colour);
  });
  for (const x of [0.3, 0.7]) s.kit.cylinder(s.group, CREAM, x, 0.45, 0.1, 0.02, 0.02, 0.95);
  return s.model('balloon', [0.5, 1.55, 0.05], 0.85, 0xf6c44d);
};
