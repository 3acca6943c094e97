// A workshop.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'studio',
  visitors: ['mouse', 'cat'],
};
