// What a finger reaches on the screen: with a stroke of the wand, and with a drop. Pure.

import { clamp01 } from '../../world/kit/easing';
import type { ScreenPoint } from '../ActivityStage';

const { hypot } = Math;

/** How near a stroke comes to a point: a quick finger is seen only here and there on its way. */
export function distanceToStroke(point: ScreenPoint, from: ScreenPoint, to: ScreenPoint): number {
  const [x, y] = [to.x - from.x, to.y - from.y];
  const length = x * x + y * y;
  const part = length > 0 ? clamp01(((point.x - from.x) * x + (point.y - from.y) * y) / length) : 0;
  return hypot(from.x + part * x - point.x, from.y + part * y - point.y);
}

export interface DropTarget extends ScreenPoint {
  radius: number;
  enabled: boolean;
}

/** The index of the nearest target that a drop reaches, or -1. */
export function nearestDrop(x: number, y: number, targets: readonly DropTarget[]): number {
  let nearest = -1;
  let least = Number.POSITIVE_INFINITY;
  targets.forEach((target, index) => {
    const distance = hypot(target.x - x, target.y - y);
    if (!target.enabled || distance > target.radius || distance >= least) return;
    nearest = index;
    least = distance;
  });
  return nearest;
}
