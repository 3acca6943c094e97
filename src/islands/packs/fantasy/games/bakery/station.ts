// The oven, with a loaf before it.

import type { DragonStation } from '../../map';

export const station: DragonStation = {
  x: 0,
  z: -3.2,
  props: [
    { model: 'oven', scale: 0.65 },
    { model: 'dough', variant: 3, at: [0, 0.3, 0.8], scale: 0.55 },
  ],
};
