// An egg in its nest.

import { FANTASY_COLORS } from '../../kit';
import type { DragonStation } from '../../map';

export const station: DragonStation = {
  x: -3,
  z: -2.5,
  props: [{ model: 'nest' }, { model: 'egg', colour: FANTASY_COLORS[0], at: [0, 0.25, 0], scale: 0.85 }],
};
