// Puts every pack island on the sea and lets its own builder fill it.

import { type Object3D, Vector3 } from 'three';
import { placedIslands } from '../layout';
import { mapGroup } from './mapMeshes';
import type { SceneryMap } from './SceneryMap';

export function buildExtraIslands(map: SceneryMap): void {
  for (const { island, x, y, z } of placedIslands) {
    const root = mapGroup(map.root, x, y, z);
    const home = new Vector3(x, y, z);
    map.animated.add(root);
    map.future.push({ id: island.id, object: root, home });

    const stations: { id: string; object: Object3D; label: Vector3; radius?: number }[] = [];
    island.buildMap({
      root,
      game: (id, object, label, radius) => stations.push({ id, object, label, radius }),
      animate: map.actor,
    });

    // The island first, so that its stations keep the ids of their own.
    map.interactive(root, island.id);
    map.landmark(island.id, new Vector3(x, y + 1.5, z + 4), 'sea');
    for (const { id, object, label, radius } of stations) {
      map.interactive(object, id);
      map.landmark(id, label.clone().add(home), island.id);
      if (radius !== undefined) object.userData.highlightRadius = radius;
    }
  }
}
