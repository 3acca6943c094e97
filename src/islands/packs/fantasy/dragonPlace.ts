// What each dragon game tells about its place in the valley: how it is seen, what stands and grows there, and which
// visitors come.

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
  /** Builds what stands behind that. */
  valley(site: Site): void;
  /** The x of the castle on the hills, chosen so that nothing hides it in a wide picture. */
  castle: number;
  colours?: Partial<typeof USUAL_COLOURS>;
  /** What grows in the garden beds, if not flowers. */
  beds?: ClumpStyle;
  /** Places where wild flowers always grow. */
  blooms?: readonly Spot[];
  /** The colour of its paved yard. */
  yard?: number;
  /** How far aside the rocks and shrubs behind the workplace lie, if not as usual. */
  rocks?: number;
  /** A canal runs through, and the land lies higher on both sides of it. */
  canal?: boolean;
  /** Something flies far into the valley, so no tree may stand in its way. */
  runway?: boolean;
  smoke?: readonly (readonly [from: Point, plume: Plume])[];
  visitors: readonly VisitorKind[];
  /** Where crabs may come. Moles come everywhere. */
  crabs?(): VisitorSpot[];
}
