// What can be touched in the clearing: each thing names the point that its press zone follows.

import { Object3D } from 'three';

export type MusicKind = 'control' | 'key' | 'fairy';

export interface MusicBinding {
  name: string;
  /** What is touched. */
  object: Object3D;
  /** Where its zone lies. */
  anchor: Object3D;
  kind: MusicKind;
  /** The note of a key, the place of a fairy. */
  note: number;
  /** What shows of it, in world units. */
  size: readonly [width: number, height: number];
}

export function addAnchor(parent: Object3D, x: number, y: number, z: number): Object3D {
  const anchor = new Object3D();
  anchor.position.set(x, y, z);
  parent.add(anchor);
  return anchor;
}
