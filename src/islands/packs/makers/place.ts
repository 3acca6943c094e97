// The place where a makers' game is played. Each game describes its own in the `place` file of its folder.

import type { MakerKind } from './kinds';
import type { MakerVisitorKind } from './life/visitors';

/** What surrounds the workbench. */
export type MakerSetting = 'water' | 'studio' | 'garden' | 'yard';

/** The size of the work on tall, common and very wide screens. */
export type Scales = readonly [tall: number, common: number, wide: number];

export interface MakerPlace {
  setting: MakerSetting;
  /** The animals that visit, one at a time and in turn. */
  visitors: readonly MakerVisitorKind[];
  /** Missing for small works, which share one size. */
  scales?: Scales;
  /** The height of what a work on the water stands on or floats in. */
  supportY?: number;
  /** The work sails along the canal: animals keep clear of it. */
  sails?: true;
  /** The height of the water behind a lock. */
  basinY?: number;
  /** The show moves past the small birds, which fly away. */
  startles?: true;
  /** The work takes up the whole bench. */
  fillsBench?: true;
  /** No pieces lie in front of the work. */
  withoutTools?: true;
  /**
   * For tall screens. `distance`: how far the camera stands from a wide work on a phone. `rise`: how much higher the
   * camera looks, so that the work is seen lower in the picture.
   */
  tall?: { distance?: number; rise: number };
  /** The work lies flat in the garden or yard: the camera looks from a little higher. */
  flat?: true;
  /** In a garden or yard: the height of the top of the work in the world. */
  top?: number;
}

const PLACES = import.meta.glob<MakerPlace>('./games/*/place.ts', { eager: true, import: 'place' });

export const placeOf = (kind: MakerKind): MakerPlace => PLACES[`./games/${kind}/place.ts`];
