// Where a shot must go: ahead of a boat or a gull, or onto the open water.

import type { Vector3Like } from 'three';
import {
  type BoatLane,
  boatAimPoint,
  clampWaterAim,
  gullPass,
  leadAim,
  shotArc,
  shotDuration,
  WATER_LEVEL,
  WATER_RANGE,
} from '../pirateSailing';

const GULL_ROUNDS = 3;
const GULL_ARC = 0.7;

export interface AimLock {
  kind: 'boat' | 'gull';
  index: number;
}

export interface PirateAim {
  /** Where the ball comes down. */
  point: Vector3Like;
  lock: AimLock | null;
  duration: number;
  arc: number;
}

/** The line from the child's eye through the finger. */
export interface Line {
  origin: Vector3Like;
  direction: Vector3Like;
}

/** What moves on the sea and over it, at a time of the voyage. */
export interface Traffic {
  lanes: readonly BoatLane[];
  time: number;
  aspect: number;
  calm: boolean;
}

/** Where a target will be at a time of the voyage. */
export function targetAt({ kind, index }: AimLock, time: number, traffic: Traffic): Vector3Like {
  const { lanes, aspect, calm } = traffic;
  const at =
    kind === 'boat' ? boatAimPoint(lanes[index], time, calm) : gullPass(time, index, aspect, calm).point;
  return { x: at.x, y: at.y, z: at.z };
}

export function aimAhead(lock: AimLock, muzzle: Vector3Like, traffic: Traffic): PirateAim {
  const { lanes, time, calm } = traffic;
  if (lock.kind === 'boat') {
    const { target, duration, arc } = leadAim(lanes[lock.index], time, muzzle, calm);
    return { point: { x: target.x, y: target.y, z: target.z }, lock, duration, arc };
  }
  const gullAt = (moment: number) => targetAt(lock, moment, traffic);
  let point = gullAt(time);
  let duration = shotDuration(muzzle, point);
  for (let round = 0; round < GULL_ROUNDS; round++) {
    point = gullAt(time + duration);
    duration = shotDuration(muzzle, point);
  }
  return { point, lock, duration, arc: GULL_ARC * shotArc(muzzle, point) };
}

/**
 * The point of the water under the finger. If the finger points too near, too far or at the sky, it is the nearest
 * point in range straight above or below the finger.
 */
function waterUnder({ origin, direction }: Line): Vector3Like {
  const distance = direction.y < 0 ? (WATER_LEVEL - origin.y) / direction.y : Number.POSITIVE_INFINITY;
  const z = Math.min(WATER_RANGE.near, Math.max(WATER_RANGE.far, origin.z + distance * direction.z));
  return { x: origin.x + ((z - origin.z) / direction.z) * direction.x, y: WATER_LEVEL, z };
}

export function aimAtWater(line: Line, muzzle: Vector3Like): PirateAim {
  const point = clampWaterAim(waterUnder(line));
  return { point, lock: null, duration: shotDuration(muzzle, point), arc: shotArc(muzzle, point) };
}
