// What one finger does at the counter, from press to release. What that means for the ice cream is decided when
// the finger lifts.

import type { ScreenPoint } from '../ActivityStage';
import type { Press } from '../kits/onePress';
import type { IceCreamFlavor } from '../playGameRules';
import type { Grip } from './carry';
import { FULL_STIRS } from './rules';

const STIR = { nearest: 12, farthest: 110, longestStep: 1.4, arc: 1.35 * Math.PI };

export type GestureKind = 'scoop' | 'stir' | 'transfer' | 'serve';

export interface ParlourGesture {
  kind: GestureKind;
  flavor?: IceCreamFlavor;
  /** The finger's last angle round the bowl, how far it went round, and the whole stirs that makes. */
  angle: number;
  arc: number;
  stirs: number;
  grip?: Grip;
}

export function startGesture(kind: GestureKind, { x, y }: ScreenPoint, bowl: ScreenPoint): ParlourGesture {
  return { kind, angle: Math.atan2(y - bowl.y, x - bowl.x), arc: 0, stirs: 0 };
}

/** Follows a stirring finger, and tells how far it turned round the bowl. */
export function stirAlong(
  gesture: ParlourGesture,
  { last, moved }: Pick<Press<string>, 'last' | 'moved'>,
  bowl: ScreenPoint,
): number {
  if (gesture.kind !== 'stir' || !moved) return 0;
  const [x, y] = [last.x - bowl.x, last.y - bowl.y];
  const distance = Math.hypot(x, y);
  if (distance < STIR.nearest || distance > STIR.farthest) return 0;
  const angle = Math.atan2(y, x);
  const turn = Math.atan2(Math.sin(angle - gesture.angle), Math.cos(angle - gesture.angle));
  gesture.angle = angle;
  if (Math.abs(turn) >= STIR.longestStep) return 0;
  gesture.arc += Math.abs(turn);
  gesture.stirs = Math.min(FULL_STIRS, Math.floor(gesture.arc / STIR.arc));
  return turn;
}
