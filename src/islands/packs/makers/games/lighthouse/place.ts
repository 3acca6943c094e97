// The lighthouse stands on a rock in the canal.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'water',
  visitors: ['duck', 'pigeon'],
  scales: [1.2, 1.2, 1.2],
  supportY: 0.5,
  withoutTools: true,
};
