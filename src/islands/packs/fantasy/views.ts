// How each shape of screen sees the valley, and where the two round buttons stand there.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';
import type { DragonKind } from './dragonGames';

type Shape = 'wide' | 'large' | 'middle' | 'narrow';

/** A phone held sideways. */
export function isShortWide(W: number, H: number): boolean {
  return W / H > 1.4 && H < 600;
}

function shapeOf(W: number, H: number): Shape {
  if (isShortWide(W, H)) return 'wide';
  if (W >= 900 && W > H) return 'large';
  return W >= 700 ? 'middle' : 'narrow';
}

type View = readonly [position: Point, target: Point, fov: number];

const NEAR_VIEWS: Record<Shape, View> = {
  wide: [[0, 5.6, 12], [0, 1, -2], 46],
  large: [[0, 5.3, 13], [0, 1, -3], 44],
  middle: [[0, 7, 16.5], [0, 1, -2], 50],
  narrow: [[0, 8, 19], [0, 1, -1], 52],
};
/** The glider and the boat travel far into the valley. */
const FAR_VIEWS: Record<Shape, View> = {
  wide: [[0, 5.8, 14.5], [0, 1, -4], 33.5],
  large: [[0, 8, 14], [0, 1, -4], 50],
  middle: [[0, 9.5, 19], [0, 1, -3], 52],
  narrow: [[0, 9.5, 19], [0, 1, -3], 52],
};
const FERRY_WIDE: View = [[0, 6.2, 14.5], [0, 1, -4], 48];

export function dragonCameraPose(W: number, H: number, kind: DragonKind = 'egg'): PerspectiveView {
  const shape = shapeOf(W, H);
  const views = kind === 'wings' || kind === 'ferry' ? FAR_VIEWS : NEAR_VIEWS;
  const [position, target, fov] = kind === 'ferry' && shape === 'wide' ? FERRY_WIDE : views[shape];
  return { position, target, fov, far: 160, shadowSpan: 24 };
}

/** Undo stands on the left (-1), replay on the right (1). */
export function controlSpot(W: number, H: number, side: number, kind: DragonKind = 'egg'): Point {
  if (kind === 'ferry') return [2.5 * side, 0.6, 5.3];
  const shape = shapeOf(W, H);
  if (shape === 'wide') return kind === 'wings' ? [5.5 * side, 0, 2] : [4.8 * side, 0, 2.9];
  if (shape === 'large') return kind === 'wings' ? [3.2 * side, 0, 5] : [4.1 * side, 0, 4.5];
  return [2.5 * side, 0, 5.7];
}
