// The records through which the map, the islands on it and the shell around it know one another.

import type { Object3D, Vector3 } from 'three';

/** What the map shows: the whole sea, the main island, the underwater kingdom, or one pack island. */
export type MapView = 'sea' | 'island' | 'underwater' | `isle-${string}`;

/** Called every frame with the seconds since the map started; sets the pose of what it animates. */
export type MapUpdate = (time: number) => void;

/** Registers a moving part; further objects named here move with it and stay out of the merging. */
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

/** What the shell hands to the map. */
export interface MapShell {
  worldElement: HTMLElement;
  landmarkLayer: HTMLElement;
  islandNavigation: HTMLElement;
  /** A landmark, an island or a station was chosen. */
  selectPlace(id: string): void;
  /** The map has a new view; the shell keeps its state, texts and sounds in step. */
  viewChanged(view: MapView): void;
}
