// The ids of the games of each place on the map, from the registry.

import { MAIN_ISLAND_ACTIVITY_IDS, UNDERWATER_KINGDOM_ACTIVITY_IDS } from '../src/core/activityIds';
import { PACK_ISLANDS } from '../src/islands';

export const PLACES: ReadonlyMap<string, readonly string[]> = new Map([
  ['main', MAIN_ISLAND_ACTIVITY_IDS],
  ['reef', UNDERWATER_KINGDOM_ACTIVITY_IDS],
  ...PACK_ISLANDS.map(({ id, activities }) => [id, activities.map(activity => activity.id)] as const),
]);
