// The toy yard, with room to fly.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'yard',
  visitors: ['squirrel', 'pigeon'],
  scales: [1, 1, 0.94],
  top: 5.2,
};
