// How each shape of screen sees the valley, and where the two round buttons stand there.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import { wideView } from '../../../activities/kits/nearView';
import type { Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';

export interface DragonView {
  position: Point;
  target: Point;
  fov: number;
  /** Where the "again" button stands. Undo stands as far on the left. */
  again: Point;
  /** The size of both buttons: large enough for a finger, but never more striking than the dragons. */
  button: number;
  /**
   * How the child sees the finished work at the end of its way. Told for a way that ends on the right. Where nothing can
   * be taken back any more, undo stays behind.
   */
  there?: Omit<DragonView, 'fov' | 'there'> & { undoStays?: true };
}

/** For a phone held sideways, a tablet held sideways or a laptop, an upright tablet, and an upright phone. */
export type DragonViews = Record<'wide' | 'large' | 'middle' | 'narrow', DragonView>;

/** On a phone held sideways the child stands right before the work, and the meadow beside it stays out of the picture. */
export const NEAR_VIEWS: DragonViews = {
  wide: { position: [0, 4.6, 10.5], target: [0, 1.35, -2.5], fov: 42, again: [4.75, 0, 2.2], button: 0.58 },
  large: { position: [0, 5.3, 13], target: [0, 1, -3], fov: 44, again: [4.1, 0, 4.5], button: 0.65 },
  middle: { position: [0, 7, 16.5], target: [0, 1, -2], fov: 50, again: [2.5, 0, 5.7], button: 0.65 },
  narrow: { position: [0, 8, 19], target: [0, 1, -1], fov: 52, again: [2.5, 0, 5.7], button: 0.65 },
};
/** For games in which something travels far into the valley. */
export const FAR_VIEWS = {
  large: { ...NEAR_VIEWS.large, position: [0, 8, 14], target: [0, 1, -4], fov: 50 },
  tall: { ...NEAR_VIEWS.narrow, position: [0, 9.5, 19], target: [0, 1, -3] },
} satisfies Record<string, DragonView>;
/** Half the width of what such a picture shows at least, for each unit of distance. */
const ASIDE = { wide: 0.62, large: 0.535 };

export const isWide = (W: number, H: number): boolean => W > H;

export function viewFor(W: number, H: number, views: DragonViews): DragonView {
  if (isWide(W, H)) return W >= 900 && H >= 600 ? views.large : views.wide;
  return W >= 700 ? views.middle : views.narrow;
}

/** The camera's position and target on the child's way: `way` goes from 0 to 1, or to -1 if it ends on the left. */
export function poseAlong({ position, target, there }: DragonView, way: number): [Point, Point] {
  if (!there) return [position, target];
  const between = (from: Point, [endX, endY, endZ]: Point): Point => {
    const end = [endX * Math.sign(way), endY, endZ];
    const [x, y, z] = from.map((start, i) => start + (end[i] - start) * ease(Math.abs(way)));
    return [x, y, z];
  };
  return [between(position, there.position), between(target, there.target)];
}

export function dragonCameraPose(W: number, H: number, views: DragonViews): PerspectiveView {
  const view = viewFor(W, H, views);
  const { position, target, fov } = view;
  const aside = view === views.wide ? ASIDE.wide : view === views.large ? ASIDE.large : 0;
  return wideView({ position, target, fov, far: 160, shadowSpan: 24 }, W / H, aside);
}

/** How large the round buttons are, and where: undo on side -1, replay on side 1. `away` is 0, or 1 or -1 at the end. */
export function roundButtons(view: DragonView, away: number) {
  const { again, button } = (away && view.there) || view;
  const [x, y, z] = again;
  return { scale: button, spot: (side: -1 | 1): Point => [side * (away || 1) * x, y, z] };
}
