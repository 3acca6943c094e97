// The castle is built in the toy yard.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'yard',
  visitors: ['squirrel', 'mouse'],
  scales: [1.65, 1.65, 1.65],
  top: 5,
};
