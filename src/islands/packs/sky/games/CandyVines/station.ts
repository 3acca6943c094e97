// The station on the map: vines on a trellis.

import { SIDES } from '../../../../../world/kit/shapes';
import type { BuildStation } from '../../map/Station';

export const station: BuildStation = s => {
  const wood = 0xb69b7c;
  for (const side of SIDES) s.column(0.9 * side, -0.4, 1.85);
  for (let i = 0; i < 3; i++) {
    s.box(wood, [0, 0.6 + 0.5 * i, -0.4], 1.75, 0.07, 0.07, 0.03);
    s.box(wood, [0.45 * (i - 1), 1, -0.36], 0.07, 1.55, 0.07, 0.03);
  }
  s.box(0xc7987e, [0, 0.1, 0.2], 1.8, 0.32, 0.6, 0.08);
  for (const side of SIDES) s.model('vine', [0.45 * side, 0.72, 0.2], 0.85, s.colour, side < 0 ? 0 : 1);
  return s.model('leaf', [0, 2, -0.3], 0.7, 0x8bbf85);
};
