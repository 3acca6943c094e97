// How each shape of screen sees the valley, and where the two round buttons stand there.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';

export interface DragonView {
  position: Point;
  target: Point;
  fov: number;
  /** Where the button for a new round stands; the one that takes a move back stands as far on the left. */
  again: Point;
  /** The buttons never weigh more than the dragons, and are never less than a finger needs. */
  button: number;
  /** How the end of a journey is seen: the child comes along. */
  there?: Pick<DragonView, 'position' | 'target' | 'again'>;
}

export type DragonViews = Record<'wide' | 'middle' | 'narrow', DragonView>;

/** On wide screens the child stands right before the work, and the meadow beside it stays out of the picture. */
export const NEAR_VIEWS: DragonViews = {
  wide: { position: [0, 4.6, 10.5], target: [0, 1.35, -2.5], fov: 42, again: [4.75, 0, 2.2], button: 0.58 },
  middle: { position: [0, 7, 16.5], target: [0, 1, -2], fov: 50, again: [2.5, 0, 5.7], button: 0.65 },
  narrow: { position: [0, 8, 19], target: [0, 1, -1], fov: 52, again: [2.5, 0, 5.7], button: 0.65 },
};
/** For what travels far into the valley. */
export const FAR_VIEW: DragonView = { ...NEAR_VIEWS.narrow, position: [0, 9.5, 19], target: [0, 1, -3] };
/** Half the width of what a wide picture shows at least, for each unit of distance. */
const ASIDE = 0.62;

export const isWide = (W: number, H: number): boolean => W > H;

export function viewFor(W: number, H: number, views: DragonViews): DragonView {
  if (isWide(W, H)) return views.wide;
  return W >= 700 ? views.middle : views.narrow;
}

/** The pose so far on the way, from 0 to 1. */
export function poseAlong({ position, target, there }: DragonView, way: number): [Point, Point] {
  const between = (from: Point, to: Point): Point => {
    const [x, y, z] = from.map((start, i) => start + (to[i] - start) * ease(way));
    return [x, y, z];
  };
  return there ? [between(position, there.position), between(target, there.target)] : [position, target];
}

export function dragonCameraPose(W: number, H: number, views: DragonViews): PerspectiveView {
  const view = viewFor(W, H, views);
  const { position, target, fov } = view;
  const least = view === views.wide ? (360 / Math.PI) * Math.atan((ASIDE * H) / W) : 0;
  return { position, target, fov: Math.max(fov, least), far: 160, shadowSpan: 24 };
}

/** Undo stands on the left (-1), replay on the right (1). */
export function controlSpot(W: number, H: number, side: number, views: DragonViews, away = false): Point {
  const view = viewFor(W, H, views);
  const [x, y, z] = ((away && view.there) || view).again;
  return [side * x, y, z];
}
