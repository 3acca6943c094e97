// The registry of everything beyond the eight core activities. A pack is found by its folder alone; the order
// of the folders' names is the order of the islands on the sea.

import type { ActivityEntry, IslandPack, PackIsland } from './types';
import { UNDERWATER_ACTIVITIES } from './underwater';

export { MAIN_ISLAND_ACTIVITY_IDS, UNDERWATER_KINGDOM_ACTIVITY_IDS } from '../core/activityIds';
export { UNDERWATER_ACTIVITIES };

const PACK_MODULES = import.meta.glob<IslandPack>('./packs/*/index.ts', { eager: true });

/** The islands of all packs, by the packs' paths, whatever order they came in. */
export function collectIslands(packs: Readonly<Record<string, IslandPack>>): PackIsland[] {
  return Object.keys(packs)
    .sort()
    .flatMap(path => packs[path].islands);
}

export const PACK_ISLANDS: readonly PackIsland[] = collectIslands(PACK_MODULES);

export const PACK_ACTIVITIES: readonly ActivityEntry[] = [
  ...PACK_ISLANDS.flatMap(island => island.activities),
  ...UNDERWATER_ACTIVITIES,
];

export function findIsland(id: string): PackIsland | undefined {
  return PACK_ISLANDS.find(island => island.id === id);
}

export function findActivity(id: string): ActivityEntry | undefined {
  return PACK_ACTIVITIES.find(activity => activity.id === id);
}
