// The garden that the mosaic is for.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'garden',
  visitors: ['cat', 'pigeon'],
};
