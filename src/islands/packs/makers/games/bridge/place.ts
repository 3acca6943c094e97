// The bridge is built over the canal.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'water',
  visitors: ['duck', 'pigeon'],
  scales: [1.65, 1.65, 1.65],
  supportY: -0.8,
  startles: true,
  tall: { distance: 19.4, rise: 1.8 },
};
