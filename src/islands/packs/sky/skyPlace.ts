// What each sky game tells about its place: how it is seen, what stands there and what lives there.

import type { Object3D } from 'three';
import type { IdleMotion } from '../../../activities/ambient/idleMotions';
import type { ShapeKit } from '../../../activities/ambient/shapeKit';
import type { Point } from '../../../world/kit/drawn';
import type { Furnish } from './stage/furniture';
import type { SkyViews } from './views';

/** Where a piece is, and how large. A game's `place.ts` has one for each piece. */
export interface Spot {
  /** Where its lowest point is. */
  stands?: Point;
  /** Where the origin of its model is, for what hangs or floats. */
  at?: Point;
  size: number;
}

/** Decides how the sky and the deck look, and who passes by. */
export type Setting = 'city' | 'meadow' | 'hall' | 'cotton';

export interface SkyPlace {
  setting: Setting;
  views: SkyViews;
  /** Builds what stands there. */
  furnish: Furnish;
  /** What lives there besides the life of the setting. */
  life?(kit: ShapeKit, parent: Object3D): IdleMotion;
  /** Where the two pots of candy flowers stand at the sides, if not where they usually do. */
  candyFlowers?: readonly [x: number, z: number];
  /** The deck has a gap from side to side. */
  gap?: boolean;
  /** The game has things of its own at the deck's front, where tall screens show tubs of flowers in other games. */
  fullFront?: boolean;
}
