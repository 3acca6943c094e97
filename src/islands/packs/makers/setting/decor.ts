// How a game's studio or toy yard is decorated. Each game describes its own in the `decor` file of its folder.

import type { Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { MakerKind } from '../kinds';

/** Draws flat shapes on the mat. The origin is its middle. */
interface Sheet {
  halfWidth: number;
  depth: number;
  bar(colour: number, x: number, z: number, width: number, depth: number): void;
  dot(colour: number, x: number, z: number, radius: number): void;
  ring(colour: number, x: number, z: number, radius: number, width: number): void;
}

interface Mat {
  hem: number;
  cloth: number;
  draw(sheet: Sheet): void;
}

/** Builds something that stands on the origin and is about as large as a small chair. */
export type Showpiece = (kit: MeshKit, place: Object3D) => void;

export interface MakerDecor {
  /** Builds the things around the work. */
  furnish?(kit: MeshKit, world: Object3D): void;

  // In a studio
  /** The colour of the walls. It differs from room to room, and from the bench. */
  wall?: number;
  /** The mat on the bench under the work. */
  mat?: Mat;
  /** Builds one of the things that fill the shelves. */
  stock?(kit: MeshKit, item: Object3D, colour: number): void;
  /** The two show pieces on top of the shelves. */
  showpieces?: readonly [left: Showpiece, right: Showpiece];

  // In the toy yard
  playhousePaint?: number;
  /** Builds the things that stand and lie in the yard. */
  extras?(kit: MeshKit, parent: Object3D): void;
}

const DECORS = import.meta.glob<MakerDecor>('../games/*/decor.ts', { eager: true, import: 'decor' });

export const decorOf = (kind: MakerKind): MakerDecor => DECORS[`../games/${kind}/decor.ts`] ?? {};

export function makerStudioFurniture(kit: MeshKit, world: Object3D, kind: MakerKind): void {
  decorOf(kind).furnish?.(kit, world);
}
