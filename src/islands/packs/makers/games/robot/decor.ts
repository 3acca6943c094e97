// The toy yard around the robot: a playhouse with a robot's face, and a tiled path.

import { ball } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import type { MakerDecor } from '../../setting/decor';
import { YARD_CREAM } from '../../setting/yardColours';

export const decor: MakerDecor = {
  extras(kit, parent) {
    const face = kit.group(parent, -6.7, 2.65, -10.75);
    kit.box(face, 0x668b91, 0, 0, 0, 0.8, 0.6, 0.1, 0.08);
    for (const side of SIDES) ball(kit, face, YARD_CREAM, [0.18 * side, 0.08, 0.06], 0.09, 0.09, 0.03);
    kit.box(face, YARD_CREAM, 0, -0.15, 0.06, 0.3, 0.06, 0.03, 0.015);
    for (let t = 0; t < 7; t++)
      kit.box(parent, 0xe7d1a5, 3.5 + 0.65 * (t % 2), -0.01, -7 - 0.7 * t, 0.6, 0.08, 0.6, 0.05);
  },
  playhousePaint: 0xa4c1bf,
};
