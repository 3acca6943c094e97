// What stands on the decks of the cotton-candy island's games.

import { countryRailway } from './countryRailway';
import { fairground } from './fairground';
import type { Furnish } from './furniture';

export const COTTON_PLACES = {
  'g-cotton-carousel': fairground,
  'g-cotton-train': countryRailway,
} satisfies Record<string, Furnish>;
