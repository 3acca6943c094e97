// The lock stands in the canal.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'water',
  visitors: ['duck', 'pigeon'],
  scales: [1.65, 1.65, 1.65],
  supportY: -0.75,
  basinY: 0.339,
  withoutTools: true,
};
