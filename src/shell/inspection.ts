// Publishes the running game as `__island` and records of the map as `__islandWorld`, for tests and tools. The game
// itself doesn't use them.

import { inspectionOf } from '../world/map/inspection';
import { shell } from './state';

const MAP_RECORDS = [
  'stats',
  'landmarks',
  'wildlife',
  'skyline',
  'futureIslands',
  'navigation',
  'habitats',
  'tourCentres',
  'footprints',
];

export function publishGameInspection(): void {
  globalThis.__island = {
    game: () => shell.activityGame as unknown as ReturnType<typeof __island.game>,
    view: () => shell.currentView,
  };
}

export function publishWorldInspection(): void {
  const records = () => shell.islandMap && inspectionOf(shell.islandMap.map);
  const hook = {
    get view() {
      return shell.currentView;
    },
    project(x: number, y: number, z: number) {
      const project = records()?.project as ((x: number, y: number, z: number) => unknown) | undefined;
      return project?.(x, y, z);
    },
  };
  for (const name of MAP_RECORDS)
    Object.defineProperty(hook, name, { enumerable: true, get: () => records()?.[name] });
  globalThis.__islandWorld = hook;
}
