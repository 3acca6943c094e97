// The cargo boat is loaded on the canal, where it sails.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'water',
  visitors: ['duck', 'pigeon'],
  scales: [1.5, 1.5, 1.5],
  supportY: -0.3,
  sails: true,
};
