// The kite is made and flown in the toy yard.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'yard',
  visitors: ['squirrel', 'pigeon'],
  scales: [1, 1, 0.94],
  top: 5.2,
};
