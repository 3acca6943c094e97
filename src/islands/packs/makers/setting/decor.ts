// What makes each workshop look like its craft, in a file of the game's folder.

import type { Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { MakerKind } from '../kinds';

/** Draws flat on the mat, whose middle is the origin. */
export interface Sheet {
  halfWidth: number;
  depth: number;
  bar(colour: number, x: number, z: number, width: number, depth: number): void;
  dot(colour: number, x: number, z: number, radius: number): void;
  ring(colour: number, x: number, z: number, radius: number, width: number): void;
}

export interface Mat {
  hem: number;
  cloth: number;
  draw(sheet: Sheet): void;
}

/** Stands on the origin and takes the room of a small chair. */
export type Showpiece = (kit: MeshKit, place: Object3D) => void;

export interface MakerDecor {
  /** What stands and lies around the work. */
  furnish?(kit: MeshKit, world: Object3D): void;

  // In a studio
  /** No two rooms look alike, and none like its bench. */
  wall?: number;
  /** What covers the bench under the work. */
  mat?: Mat;
  /** One of the things that fill the shelves, in its colour. */
  stock?(kit: MeshKit, item: Object3D, colour: number): void;
  /** The pride of the workshop, on top of the shelves. */
  showpieces?: readonly [left: Showpiece, right: Showpiece];

  // In the toy yard
  playhousePaint?: number;
  /** What the game leaves lying about. */
  extras?(kit: MeshKit, parent: Object3D): void;
}

const DECORS = import.meta.glob<MakerDecor>('../games/*/decor.ts', { eager: true, import: 'decor' });

export const decorOf = (kind: MakerKind): MakerDecor => DECORS[`../games/${kind}/decor.ts`] ?? {};

export function makerStudioFurniture(kit: MeshKit, world: Object3D, kind: MakerKind): void {
  decorOf(kind).furnish?.(kit, world);
}
