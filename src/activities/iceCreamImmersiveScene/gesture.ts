// One finger's gesture at the counter, from press to release, in layout pixels. What it does to the ice cream is
// decided when the finger lifts.

import type { ScreenPoint } from '../ActivityStage';
import type { IceCreamFlavor } from '../playGameRules';
import type { Grip } from './carry';
import { FULL_STIRS } from './rules';

const MOVED = 8;
const STIR = { nearest: 12, farthest: 110, longestStep: 1.4, arc: 1.35 * Math.PI };

export type GestureKind = 'tap' | 'scoop' | 'stir' | 'transfer' | 'serve';

export interface ParlourGesture {
  /** The pointer that began it; no other takes part. */
  owner: number;
  kind: GestureKind;
  /** The pressed anchor. */
  target: string;
  flavor?: IceCreamFlavor;
  start: ScreenPoint;
  last: ScreenPoint;
  moved: boolean;
  /** The finger's last angle round the bowl, how far it went round, and the whole stirs that makes. */
  angle: number;
  arc: number;
  stirs: number;
  grip?: Grip;
}

export function startGesture(
  owner: number,
  kind: GestureKind,
  target: string,
  start: ScreenPoint,
  bowl: ScreenPoint,
): ParlourGesture {
  const angle = Math.atan2(start.y - bowl.y, start.x - bowl.x);
  return { owner, kind, target, start, last: start, moved: false, angle, arc: 0, stirs: 0 };
}

/** Follows the finger, and tells how far a stirring one turned round the bowl. */
export function followFinger(gesture: ParlourGesture, point: ScreenPoint, bowl: ScreenPoint): number {
  const { start } = gesture;
  gesture.last = point;
  gesture.moved ||= Math.hypot(point.x - start.x, point.y - start.y) > MOVED;
  if (gesture.kind !== 'stir' || !gesture.moved) return 0;
  const [x, y] = [point.x - bowl.x, point.y - bowl.y];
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
