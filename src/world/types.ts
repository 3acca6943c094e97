// What the map, its islands and the shell tell one another.

import type { Object3D, Vector3 } from 'three';

/** What the map shows: the whole sea, the main island, the underwater kingdom, or one pack island. */
export type MapView = 'sea' | 'island' | 'underwater' | `isle-${string}`;

/** Called every frame with the seconds since the map started; sets the pose of what it animates. */
export type MapUpdate = (time: number) => void;

/**
 * Registers a moving part with the update that moves it. The other objects are moved by the same update. Still scenery
 * is merged, but none of these.
 */
export type Animate = (object: Object3D, update: MapUpdate, ...others: Object3D[]) => void;

/** What an island's map builder is given to build with, in the island's own coordinates. */
export interface IslandMapContext {
  root: Object3D;
  game(activityId: string, object: Object3D, label: Vector3, radius?: number): void;
  animate: Animate;
}

/** A place that carries a label in one of the views. */
export interface Landmark {
  id: string;
  position: Vector3;
  view: MapView;
}

/** Where the child is on the map, for the arrows between the islands and for outside tools. */
export interface MapNavigationState {
  /** What the camera looks at. */
  x: number;
  z: number;
  view: MapView;
  dragging: boolean;
  /** The island that the touch tour is at, and its place in the row. */
  focused: string;
  index: number;
  /** How many islands the row has. */
  count: number;
  /** Whether the touch tour is on. */
  touch: boolean;
  /** Whether the camera is moving by itself. */
  settling: boolean;
  busy: boolean;
}

/** What the shell hands to the map. */
export interface MapShell {
  worldElement: HTMLElement;
  landmarkLayer: HTMLElement;
  islandNavigation: HTMLElement;
  /** A landmark, an island or a station was chosen. */
  selectPlace(id: string): void;
  /** The map has a new view; the shell keeps its state, texts and sounds in step. */
  onView(view: MapView): void;
}
