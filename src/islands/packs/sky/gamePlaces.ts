// The places of the games whose folder does not tell its own yet.

import type { ActivityId } from '../../../core/activityIds';
import type { SkyPlace } from './skyPlace';
import { COTTON_PLACES } from './stage/cottonPlaces';
import { COTTON_VIEWS } from './views';

const cotton = (game: keyof typeof COTTON_PLACES): SkyPlace => ({
  setting: 'cotton',
  views: COTTON_VIEWS,
  furnish: COTTON_PLACES[game],
});

export const GAME_PLACES: Partial<Record<ActivityId, SkyPlace>> = {
  'g-cotton-carousel': {
    ...cotton('g-cotton-carousel'),
    fullFront: true,
    views: {
      aim: 1.6,
      again: { wide: [5.2, 6.3], tall: [1.3, 8.5] },
      near: { fov: 42, aim: 1.1, stars: [-11.3, 5.2, -9] },
    },
  },
  'g-cotton-train': cotton('g-cotton-train'),
};
