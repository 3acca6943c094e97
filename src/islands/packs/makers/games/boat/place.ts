// A canal, on which the boat sails.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'water',
  visitors: ['duck', 'pigeon'],
  scales: [1.65, 1.65, 1.65],
  supportY: -0.3,
  sails: true,
};
