// Makes the map with its labels and arrows for the shell. It throws where no 3D renderer can be had; the
// shell then shows its grid of activities.

import type { WorldMap } from './map/WorldMap';
import type { MapShell } from './types';

export interface IslandMap {
  map: WorldMap;
  /** Redraws what depends on the language or the view: the labels' layout, the arrows, the canvas' name. */
  refresh(): void;
}

export function createWorldMap(_shell: MapShell): IslandMap {
  throw new Error('The map is not built yet');
}
