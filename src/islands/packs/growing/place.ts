// What the file `place` in each game's folder tells: the view, the scenery and the visitors.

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

/** The plants of a place, and its two visitors. */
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
  /** The height that the camera looks at, and its field of view in degrees, on wide screens. */
  looks: readonly [wide: Look, widest: Look];
  /** The camera's distance, and the height that it aims at on all other screens. */
  camera?: { distance: number; aim: number };
  /** The ground of a game that does not stand on the lane. Daisies grow only outside of the width `paved`. */
  ground?: { build(kit: MeshKit, parent: Object3D): Group; paved: number };
  /** Where a cottage stands. The lane has one at its end in any case. */
  cottage?: { x: number; turn: number };
  /** A neighbour who watches from nearby. */
  neighbour?: { wide: Standing; tall: Standing; coat: number; look: number };
  /** Where the sign is that starts another round. */
  sign?: Point;
  /** The troughs at the picture's lower edge hold berries, not flowers. */
  berries?: true;
  entry: OrchardEntry;
  /** More spots for visitors, which may depend on the finished scenery. */
  spots?(root: Object3D): Partial<VisitorSpots>;
  /** Where rings spread on open water, a little inside its edge. */
  water?: { x: readonly [number, number]; z: readonly [number, number]; height: number };
  fowl?: FowlWalk;
  /** Whatever else moves by itself at this place. */
  life?(root: Object3D): IdleMotion;
}

const PLACES = import.meta.glob<OrchardPlace>('./games/*/place.ts', { eager: true, import: 'place' });

export const placeOf = (kind: OrchardKind): OrchardPlace => PLACES[`./games/${kind}/place.ts`];
