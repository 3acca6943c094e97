// Short ways to write down where the critters of an activity come, rest and leave.

import type { Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import type { DolphinSpot } from './dolphin';
import type { FrogSpot } from './frog';
import { HALF_WAY, type HedgehogSpot } from './hedgehog';
import type { LadybirdSpot } from './ladybird';

export interface Pond {
  x: number;
  z: number;
  rx: number;
  rz: number;
}
export const WAYS = [1, -1] as const;
export const at = (x: number, y: number, z: number): Vector3Like => ({ x, y, z });
export const moved = (p: Vector3Like, x: number, y: number, z: number): Vector3Like =>
  at(p.x + x, p.y + y, p.z + z);
export const aspectOf = ({ W, H }: ActivityStage) => W / H;

/** The same walk in both directions, with the stop at the same place. */
export function bothWays(spot: HedgehogSpot): HedgehogSpot[] {
  const { path, pause = HALF_WAY } = spot;
  return [spot, { ...spot, path: [...path].reverse(), pause: 1 - pause }];
}

export function pondStone(pond: Pond, stone: number, waterOffset: number, scale: number): FrogSpot {
  const angle = (2 * Math.PI * stone) / 11 + 0.2;
  return {
    kind: 'frog',
    scale,
    edge: at(pond.x + Math.cos(angle) * (pond.rx + 0.1), 0.115, pond.z + Math.sin(angle) * (pond.rz + 0.09)),
    water: at(pond.x + waterOffset * pond.rx, 0.02, pond.z - 0.05),
  };
}

export function ladybird(
  perch: Vector3Like,
  from: Vector3Like,
  away: Vector3Like,
  lift = 1,
  scale = 0.42,
): LadybirdSpot {
  return { kind: 'ladybird', perch, from, away, lift, scale };
}

export function crossings(
  mode: DolphinSpot['mode'],
  lanes: [Vector3Like, Vector3Like][],
  more: Partial<DolphinSpot>,
): DolphinSpot[] {
  return lanes.map(([from, to]) => ({ kind: 'dolphin', mode, from, to, scale: 1, ...more }));
}
