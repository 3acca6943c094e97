// A glider with its wings. It comes towards the child.

import { FANTASY_COLORS } from '../../kit';
import type { DragonStation } from '../../map';

export const station: DragonStation = {
  x: 3,
  z: -2.4,
  props: [
    { model: 'glider', colour: FANTASY_COLORS[1], at: [0, 0.5, 0], turn: Math.PI },
    { model: 'wing', colour: FANTASY_COLORS[3], variant: 0, at: [-0.3, 0.8, 0], scale: 0.55 },
    { model: 'wing', colour: FANTASY_COLORS[3], variant: 1, at: [0.3, 0.8, 0], scale: 0.55 },
  ],
};
