// What a stroke of the wand reaches on the screen. Pure.

import type { ScreenPoint } from '../../core/screenPoint';
import { clamp01 } from '../../world/kit/easing';

const { hypot } = Math;

/** How near a stroke comes to a point: a quick finger is seen only here and there on its way. */
export function distanceToStroke(point: ScreenPoint, from: ScreenPoint, to: ScreenPoint): number {
  const [x, y] = [to.x - from.x, to.y - from.y];
  const length = x * x + y * y;
  const part = length > 0 ? clamp01(((point.x - from.x) * x + (point.y - from.y) * y) / length) : 0;
  return hypot(from.x + part * x - point.x, from.y + part * y - point.y);
}
