// The marble run stands in the toy yard.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'yard',
  visitors: ['squirrel', 'mouse'],
  scales: [1.65, 1.55, 1.3],
  withoutTools: true,
  tall: { rise: 1.2 },
  top: 5.7,
};
