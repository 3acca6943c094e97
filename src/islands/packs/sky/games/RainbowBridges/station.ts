// The station on the map: two towers under a rainbow.

import { TorusGeometry } from 'three';
import { SIDES } from '../../../../../world/kit/shapes';
import { AMBER, BLUE, type BuildStation, PINK } from '../../map/Station';

export const station: BuildStation = s => {
  s.roundTower(0x93b9ce, PINK, -0.78, -0.4, 1.15);
  s.roundTower(0x93b9ce, AMBER, 0.78, -0.4, 1.15);
  for (const side of SIDES) s.window(0.78 * side, 0.7, -0.08);
  [PINK, BLUE, AMBER].forEach((colour, i) => {
    const arch = new TorusGeometry(0.65 + 0.12 * i, 0.06, 8, 24, Math.PI);
    s.kit.mesh(s.group, colour, arch, 0, 1.2, -0.4);
  });
  for (const side of SIDES) s.box(0x93b9ce, [0.6 * side, 0.12, 0.45], 0.3, 0.36, 0.88);
  return s.model('bridge', [0, 0.38, 0.45], 1.05, 0x8abfa2, 2);
};
