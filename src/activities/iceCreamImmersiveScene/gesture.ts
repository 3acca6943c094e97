// What one finger does at the counter, from press to release, and how far it stirs.

import { apart, type ScreenPoint } from '../../core/screenPoint';
import type { Press } from '../hand/OnePress';
import type { IceCreamFlavor } from '../playGameRules';
import type { Grip } from './carry';
import type { IceCreamTopping } from './rules';

const STIR = {
  /**
   * Distances from the bowl's middle, in layout pixels. Nearer than `nearest` a finger has no angle, beyond `farthest`
   * it does not stir.
   */
  nearest: 12,
  farthest: 110,
  longestStep: 1.4,
  /** One stir: three quarters of a round. */
  arc: 1.35 * Math.PI,
  /** A stroke across the bowl counts as if it went round at this part of the bowl's radius. */
  within: 0.6,
};

export type GestureKind = 'scoop' | 'stir' | 'transfer' | 'top' | 'serve';

export interface ParlourGesture {
  kind: GestureKind;
  flavor?: IceCreamFlavor;
  topping?: IceCreamTopping;
  /** Where the stirring finger was last. */
  last: ScreenPoint;
  /**
   * The stirs so far, with what an earlier gesture has begun. A circle counts by its angle, a stroke to and fro by its
   * length.
   */
  stirs: number;
  grip?: Grip;
}

/** The bowl as it is seen on the screen. */
export interface Bowl extends ScreenPoint {
  radius: number;
}

/** Follows a stirring finger, and tells how far the spoon turns with it. */
export function stirAlong(
  gesture: ParlourGesture,
  { last, moved }: Pick<Press, 'last' | 'moved'>,
  bowl: Bowl,
): number {
  if (!moved) return 0;
  const [from, to] = [gesture.last, last].map(({ x, y }) => ({ x: x - bowl.x, y: y - bowl.y }));
  gesture.last = last;
  const [before, now] = [from, to].map(({ x, y }) => Math.hypot(x, y));
  if (Math.max(before, now) > STIR.farthest) return 0;
  const angle = Math.atan2(from.x * to.y - from.y * to.x, from.x * to.x + from.y * to.y);
  const round = Math.min(before, now) >= STIR.nearest && Math.abs(angle) < STIR.longestStep;
  const way = round ? Math.abs(now - before) : apart(from, to);
  const stroke = way / (STIR.within * bowl.radius);
  const turn = round && Math.abs(angle) > stroke ? angle : stroke;
  gesture.stirs += Math.abs(turn) / STIR.arc;
  return turn;
}
