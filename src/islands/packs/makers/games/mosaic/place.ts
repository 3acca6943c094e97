// The mosaic is laid in the garden where it will hang.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'garden',
  visitors: ['cat', 'pigeon'],
};
