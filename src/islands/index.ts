// The registry of all islands, and of all activities but the eight core ones. A pack is found by its folder alone. The
// touch tour visits the islands in the order of the folders' names.

import type { ActivityEntry, IslandPack, PackIsland } from './types';
import { UNDERWATER_ACTIVITIES } from './underwater';

const PACK_MODULES = import.meta.glob<IslandPack>('./packs/*/index.ts', { eager: true });

/** The islands of all packs, sorted by the packs' paths. */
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
