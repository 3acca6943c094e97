// What those who build the scenery need of the map.

import type { Group, Object3D, Vector3 } from 'three';
import type { Animate, MapView } from '../types';

/**
 * An island of the sea, the main one included. It glides aside when the camera comes near another. Mere decoration has
 * no id.
 */
export interface FutureIsland {
  id?: string;
  object: Group;
  home: Vector3;
}

export interface SceneryMap {
  /** Everything above the water. */
  readonly root: Group;
  /** The main island, which moves as a whole. */
  readonly mainLand: Group;
  /** The underwater kingdom. */
  readonly under: Group;
  readonly future: FutureIsland[];
  /** Objects that the merging leaves alone. */
  readonly animated: Set<Object3D>;
  actor: Animate;
  landmark(id: string, position: Vector3, view: MapView): void;
  interactive(object: Object3D, id: string): void;
}
