// What each orchard game tells about the place that it is played at, in a file of its folder.

import type { Group, Object3D } from 'three';
import type { AmbientSpot } from '../../../activities/ambient/AmbientVisitor';
import type { IdleMotion } from '../../../activities/ambient/idleMotions';
import type { Point } from '../../../world/kit/drawn';
import type { MeshKit } from '../../../world/kit/meshKit';
import type { GroundPlace } from './ambience/plants';
import type { FowlWalk } from './ambience/poultry';
import type { OrchardKind } from './kinds';

export type OrchardVisitorKind = 'rabbit' | 'snail' | 'hummingbird';
export type VisitorSpots = Record<OrchardVisitorKind, AmbientSpot[]>;

/** What grows there, and who comes to it. */
export interface OrchardEntry {
  /** `sit` is where the rabbit that hides behind the bush sits down. */
  bushes: readonly { at: GroundPlace; sit: GroundPlace; y?: number }[];
  flowers: readonly { at: GroundPlace; y?: number }[];
  planters: readonly { at: GroundPlace; turn: number }[];
  visitors: readonly [OrchardVisitorKind, OrchardVisitorKind];
}

type Look = readonly [aim: number, fov: number];
type Standing = readonly [x: number, z: number, size: number];

export interface OrchardPlace {
  /** The height that the camera looks at and the degrees that it sees: on wide screens, on the widest, on tall ones. */
  looks: readonly [wide: Look, widest: Look, tall: Look];
  /** How far off the camera stands, and how high it aims, before it looks at the play. */
  camera?: { distance: number; aim: number };
  /** For a game that does not stand on the lane; daisies grow beside what is paved. */
  ground?: { build(kit: MeshKit, parent: Object3D): Group; paved: number };
  /** Where the cottage stands at the end of the lane, or behind the place. */
  cottage?: { x: number; turn: number };
  /** Who watches from near by, on a wide screen and on a tall one. */
  neighbour?: { wide: Standing; tall: Standing; coat: number; look: number };
  /** The sign that starts another round. */
  sign?: Point;
  /** Berries stand nearest to the child, and no flowers. */
  berries?: true;
  entry: OrchardEntry;
  /** Where visitors find room besides, once the place stands. */
  spots?(root: Object3D): Partial<VisitorSpots>;
  /** Where rings spread on open water; its edge is a little farther off. */
  water?: { x: readonly [number, number]; z: readonly [number, number]; height: number };
  fowl?: FowlWalk;
  /** What else moves by itself. */
  life?(root: Object3D): IdleMotion;
}

const PLACES = import.meta.glob<OrchardPlace>('./games/*/place.ts', { eager: true, import: 'place' });

export const placeOf = (kind: OrchardKind): OrchardPlace => PLACES[`./games/${kind}/place.ts`];
