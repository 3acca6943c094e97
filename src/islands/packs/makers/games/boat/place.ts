// The boat is built on the canal, where it sails.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'water',
  visitors: ['duck', 'pigeon'],
  scales: [1.65, 1.65, 1.65],
  supportY: -0.3,
  sails: true,
};
