// The cloths are dyed in a studio.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'studio',
  visitors: ['mouse', 'cat'],
  scales: [1.32, 1.32, 1.32],
};
