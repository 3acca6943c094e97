// Puts every pack island on the sea and lets its own builder fill it.

import { type Group, type Object3D, Vector3 } from 'three';
import { breathe } from '../../core/breathe';
import { standInMap } from '../../islands/standInMap';
import type { PackIsland } from '../../islands/types';
import { placedIslands } from '../layout';
import type { Animate, IslandMapContext } from '../types';
import { MAP_PALETTE, mapGroup } from './mapMeshes';
import type { SceneryMap } from './SceneryMap';

interface Built {
  stations: { id: string; object: Object3D; label: Vector3; radius?: number }[];
  movements: Parameters<Animate>[];
}

export async function buildExtraIslands(map: SceneryMap): Promise<void> {
  for (const { island, x, y, z } of placedIslands) {
    await breathe();
    const root = mapGroup(map.root, x, y, z);
    const home = new Vector3(x, y, z);
    map.animated.add(root);
    map.future.push({ id: island.id, object: root, home });
    const { stations, movements } = buildIslandMap(island, root);
    for (const [object, update, ...others] of movements) {
      // Nothing needs to move on an island that is hidden, as all others are while the child is on one.
      const updateShown = (time: number) => root.visible && update(time);
      map.actor(object, updateShown, ...others);
    }

    // Order matters: the island writes its id on all its parts, then each station writes its own.
    map.interactive(root, island.id);
    map.landmark(island.id, new Vector3(x, y + 1.5, z + 4), 'sea');
    for (const { id, object, label, radius } of stations) {
      map.interactive(object, id);
      map.landmark(id, label.clone().add(home), island.id);
      if (radius !== undefined) object.userData.highlightRadius = radius;
    }
  }
}

/** An island whose own map fails gets a plain one, so that its games and all other islands stay open. */
function buildIslandMap({ id, activities, buildMap }: PackIsland, root: Group): Built {
  try {
    return build(buildMap, root);
  } catch (error) {
    console.error(`The map of ${id} failed`, error);
    root.clear();
    return build(standInMap(activities, MAP_PALETTE.grassTop), root);
  }
}

function build(buildMap: (context: IslandMapContext) => void, root: Group): Built {
  const built: Built = { stations: [], movements: [] };
  buildMap({
    root,
    game: (id, object, label, radius) => built.stations.push({ id, object, label, radius }),
    animate: (...movement) => built.movements.push(movement),
  });
  return built;
}
