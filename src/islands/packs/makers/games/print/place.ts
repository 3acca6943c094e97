// The prints are made in a studio, on a press that fills the whole bench.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'studio',
  visitors: ['cat', 'mouse'],
  scales: [1.45, 1.55, 1.65],
  fillsBench: true,
};
