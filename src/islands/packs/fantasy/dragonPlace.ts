// What each game tells about the place in the valley that it is played at: how it is seen, what stands and grows there,
// and who looks in.

import type { VisitorKind, VisitorSpot } from '../../../activities/visitors/VisitorController';
import type { Point } from '../../../world/kit/drawn';
import type { ClumpStyle } from './scenery/plants';
import type { Plume } from './scenery/plumes';
import type { Site, Spot } from './scenery/site';
import type { DragonViews } from './views';

export const USUAL_COLOURS = {
  air: 0xb4d7d8,
  soil: 0x9eac7d,
  path: 0xc3ac86,
  trees: 0x58794f,
  shrubs: 0x63835d,
  stones: 0xa3a58a,
  blooms: 0xdbbd64,
};

export interface DragonPlace {
  views: DragonViews;
  /** Builds what the game is played on. */
  work(site: Site): void;
  /** Builds what stands behind it. */
  valley(site: Site): void;
  /** Where the castle stands on the hills of a wide picture, which leaves it free there. */
  castle: number;
  colours?: Partial<typeof USUAL_COLOURS>;
  /** What grows in its beds; flowers for most. */
  beds?: ClumpStyle;
  /** Where wild flowers grow in any case. */
  blooms?: readonly Spot[];
  /** The colour of its paved yard. */
  yard?: number;
  /** How far aside the rocks and shrubs behind it lie, if not as usual. */
  rocks?: number;
  /** A canal runs through, and the land lies higher on both sides of it. */
  canal?: boolean;
  /** What flies far into the valley finds no tree in its way. */
  runway?: boolean;
  smoke?: readonly (readonly [from: Point, plume: Plume])[];
  visitors: readonly VisitorKind[];
  /** Where crabs may come; moles do everywhere. */
  crabs?(): VisitorSpot[];
}
