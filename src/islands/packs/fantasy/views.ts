// How each shape of screen sees the valley, and where the two round buttons stand there.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';
import type { DragonKind } from './dragonGames';

type Shape = 'wide' | 'middle' | 'narrow';

/** A phone held sideways. */
export function isShortWide(W: number, H: number): boolean {
  return W / H > 1.4 && H < 600;
}

function shapeOf(W: number, H: number): Shape {
  if (isShortWide(W, H) || (W >= 900 && W > H)) return 'wide';
  return W >= 700 ? 'middle' : 'narrow';
}

type View = readonly [position: Point, target: Point, fov: number];

/** On wide screens the child stands right before the work, and the meadow beside it stays out of the picture. */
const NEAR_VIEWS: Record<Shape, View> = {
  wide: [[0, 4.6, 10.5], [0, 1.35, -2.5], 42],
  middle: [[0, 7, 16.5], [0, 1, -2], 50],
  narrow: [[0, 8, 19], [0, 1, -1], 52],
};
/** The glider and the boat travel far into the valley. */
const FAR_VIEWS: Record<Shape, View> = {
  wide: [[0, 7, 12.5], [0, 1.2, -5.5], 43],
  middle: [[0, 9.5, 19], [0, 1, -3], 52],
  narrow: [[0, 9.5, 19], [0, 1, -3], 52],
};
const FERRY_WIDE: View = [[0, 5.6, 12], [0, 0.7, -4], 42];
/** Half the width of what a wide picture shows at least, for each unit of distance. */
const ASIDE = 0.62;

export function dragonCameraPose(W: number, H: number, kind: DragonKind = 'egg'): PerspectiveView {
  const shape = shapeOf(W, H);
  const views = kind === 'wings' || kind === 'ferry' ? FAR_VIEWS : NEAR_VIEWS;
  const [position, target, fov] = kind === 'ferry' && shape === 'wide' ? FERRY_WIDE : views[shape];
  const least = shape === 'wide' ? (360 / Math.PI) * Math.atan((ASIDE * H) / W) : 0;
  return { position, target, fov: Math.max(fov, least), far: 160, shadowSpan: 24 };
}

/** Undo stands on the left (-1), replay on the right (1). */
export function controlSpot(W: number, H: number, side: number, kind: DragonKind = 'egg'): Point {
  const wide = shapeOf(W, H) === 'wide';
  if (kind === 'ferry') return wide ? [4.1 * side, 0.75, 3.6] : [2.5 * side, 0.6, 5.3];
  if (wide) return kind === 'wings' ? [5.5 * side, 0, 2] : [4.75 * side, 0, 2.2];
  return [2.5 * side, 0, 5.7];
}

/** They never weigh more than the dragons, and never less than a finger needs. */
export function controlSize(W: number, H: number, kind: DragonKind): number {
  if (shapeOf(W, H) !== 'wide') return 0.65;
  return kind === 'wings' ? 0.75 : 0.58;
}
