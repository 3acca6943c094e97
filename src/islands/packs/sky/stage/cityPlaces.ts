// What stands on the decks of the cloud city's games.

import { concertStage } from './concert';
import type { Furnish } from './furniture';

export const CITY_PLACES = {
  'g-cloud-orchestra': concertStage,
} satisfies Record<string, Furnish>;
