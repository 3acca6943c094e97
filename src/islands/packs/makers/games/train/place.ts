// The railway lies on a board in the toy yard.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'yard',
  visitors: ['squirrel', 'pigeon'],
  scales: [1.65, 1.65, 1.65],
  flat: true,
  top: 3.7,
};
