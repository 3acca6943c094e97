// The puzzle is made in a studio.

import type { MakerPlace } from '../../place';

export const place: MakerPlace = {
  setting: 'studio',
  visitors: ['mouse', 'cat'],
};
