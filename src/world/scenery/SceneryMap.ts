// What the scenery's builders ask of the map they build into.

import type { Group, Object3D, Vector3 } from 'three';
import type { Animate, MapView } from '../types';

/** Any island of the sea, also the main one: it makes room when the camera comes near another. Decoration has no id. */
export interface FutureIsland {
  id?: string;
  object: Group;
  home: Vector3;
}

export interface SceneryMap {
  /** Everything above the water. */
  readonly root: Group;
  /** The main island's moving root. */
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
