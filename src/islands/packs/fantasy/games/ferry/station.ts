// The boat with a chest aboard.

import { FANTASY_COLORS } from '../../kit';
import type { DragonStation } from '../../map';

export const station: DragonStation = {
  x: 3.2,
  z: 1.7,
  props: [
    { model: 'boat', at: [0, 0.1, 0], scale: 0.65 },
    { model: 'chest', colour: FANTASY_COLORS[3], at: [0, 0.4, 0], scale: 0.55 },
  ],
};
