// A dragon in its tub.

import { FANTASY_COLORS } from '../../kit';
import type { DragonStation } from '../../map';

export const station: DragonStation = {
  x: -3,
  z: 1.8,
  props: [
    { model: 'water', scale: 1.5 },
    { model: 'dragon', colour: FANTASY_COLORS[2], at: [-0.12, 0.4, 0.15], scale: 0.44 },
  ],
};
