// What each makers' game tells about the place that it is played at, in a file of its folder.

import type { MakerKind } from './kinds';
import type { MakerVisitorKind } from './life/visitors';

/** What surrounds the workbench. */
export type MakerSetting = 'water' | 'studio' | 'garden' | 'yard';

/** On tall, common and very wide screens. */
export type Scales = readonly [tall: number, common: number, wide: number];

export interface MakerPlace {
  setting: MakerSetting;
  /** One animal at a time, taking turns. */
  visitors: readonly MakerVisitorKind[];
  /** The size of the work, if it is not a small one. */
  scales?: Scales;
  /** What a work on the water stands on or floats in. */
  supportY?: number;
  /** It floats on the canal, and sails: animals keep clear. */
  sails?: true;
  /** How high the water stands in the basin behind a lock. */
  basinY?: number;
  /** Its show drives right past the birds. */
  startles?: true;
  /** A press so large that it takes the whole bench. */
  fillsBench?: true;
  /** No pieces lie in front of the work. */
  withoutTools?: true;
  /**
   * On tall screens: how far off the camera stands on a phone, if the work is a wide one, and how much higher it looks,
   * so that the work lies lower.
   */
  tall?: { distance?: number; rise: number };
  /** For a work that lies flat in its garden: the camera stands a little higher. */
  flat?: true;
  /** In a garden: how high the work stands in the world. */
  top?: number;
}

const PLACES = import.meta.glob<MakerPlace>('./games/*/place.ts', { eager: true, import: 'place' });

export const placeOf = (kind: MakerKind): MakerPlace => PLACES[`./games/${kind}/place.ts`];
