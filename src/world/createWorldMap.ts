// Makes the map, its labels and its arrows for the shell. Throws on a device without 3D; the shell then shows a grid of
// activities instead.

import { IslandArrows } from './labels/IslandArrows';
import { MapLabels } from './labels/MapLabels';
import { passDragsThrough } from './labels/passThrough';
import { WorldMap } from './map/WorldMap';
import type { MapShell } from './types';

export interface IslandMap {
  map: WorldMap;
  /** Redraws what depends on the language or the view: the labels' layout, the arrows, the canvas' name. */
  refresh(): void;
}

export async function createWorldMap(shell: MapShell): Promise<IslandMap> {
  const { worldElement, landmarkLayer, islandNavigation, selectPlace, onView } = shell;
  const labels = new MapLabels(shell);
  let arrows: IslandArrows | null = null;
  let last = '';
  const map = await WorldMap.create(worldElement, {
    select: selectPlace,
    onView,
    position(id, x, y, visible) {
      labels.anchorMoved(id, x, y, visible);
      if (id !== last) return;
      labels.place();
      arrows?.refresh();
    },
    hover(id) {
      for (const label of landmarkLayer.querySelectorAll<HTMLElement>('[data-id]')) {
        label.classList.toggle('hovered', label.dataset.id === id);
      }
      worldElement.style.cursor = id ? 'pointer' : 'default';
    },
  });
  last = map.landmarks.at(-1)?.id ?? '';
  labels.attach(map);
  passDragsThrough(landmarkLayer, map.canvas);
  arrows = new IslandArrows(islandNavigation, map);
  return {
    map,
    refresh() {
      labels.invalidate();
      arrows.refresh();
      map.refresh();
    },
  };
}
