// Where an animal can visit, and the ways it takes: arcs through the air and paths over the ground.

import type { Vector3Like } from 'three';
import type { CritterKind } from './models';

interface Spot<K extends CritterKind> {
  kind: K;
  /** The model's size at this spot. */
  scale: number;
}

export interface FrogSpot extends Spot<'frog'> {
  water: Vector3Like;
  edge: Vector3Like;
}

export interface HedgehogSpot extends Spot<'hedgehog'> {
  path: Vector3Like[];
  /** Seconds for the whole walk. */
  walk?: number;
  /** The fraction of the path where it stops for a moment. */
  pause?: number;
}

interface PerchSpot {
  perch: Vector3Like;
  from: Vector3Like;
  away: Vector3Like;
  /** How high its flights rise above their higher end. */
  lift?: number;
}

export interface LadybirdSpot extends Spot<'ladybird'>, PerchSpot {
  /** It sits flat against a wall. */
  wall?: boolean;
}

export interface OwlSpot extends Spot<'owl'>, PerchSpot {}

export interface DolphinSpot extends Spot<'dolphin'> {
  mode: 'swim' | 'leap';
  from: Vector3Like;
  to: Vector3Like;
  /** Seconds of a swimming crossing. */
  swim?: number;
  leaps?: number;
}

export type CritterSpot = FrogSpot | HedgehogSpot | LadybirdSpot | OwlSpot | DolphinSpot;

export const HEDGEHOG_WALK_SECONDS = 15;
export const HEDGEHOG_PAUSE = 0.5;
export const DOLPHIN_SWIM_SECONDS = 14;
export const DOLPHIN_LEAPS = 3;
const LEAP_HEIGHT = 0.9;

export function lerpPoint<T extends Vector3Like>(a: Vector3Like, b: Vector3Like, t: number, out: T): T {
  return Object.assign(out, {
    x: a.x + (b.x - a.x) * t,
    y: a.y + (b.y - a.y) * t,
    z: a.z + (b.z - a.z) * t,
  });
}

/** A flight from one point to another that rises `lift` above the higher of them half-way. */
export function arcPoint<T extends Vector3Like>(
  from: Vector3Like,
  to: Vector3Like,
  lift: number,
  t: number,
  out: T,
): T {
  const part = Math.min(1, Math.max(0, t));
  const peak = Math.max(from.y, to.y) + lift;
  const middle = 2 * peak - (from.y + to.y) / 2;
  lerpPoint(from, to, part, out);
  return Object.assign(out, {
    y: (1 - part) ** 2 * from.y + 2 * part * (1 - part) * middle + part ** 2 * to.y,
  });
}

/** The yaw that turns a model's +z from one point towards the other. */
export function headingTo(a: Vector3Like, b: Vector3Like): number {
  return Math.atan2(b.x - a.x, b.z - a.z);
}

export function pathLength(path: readonly Vector3Like[]): number {
  return path.slice(1).reduce((sum, point, index) => sum + distance(path[index], point), 0);
}

/** The point at a fraction of the path's length, with the heading of the stretch that it lies on. */
export function pointAlongPath(path: readonly Vector3Like[], u: number): Vector3Like & { heading: number } {
  if (path.length < 2) return { ...(path[0] ?? { x: 0, y: 0, z: 0 }), heading: 0 };
  let left = Math.min(1, Math.max(0, u)) * pathLength(path);
  for (let index = 1; ; index++) {
    const [from, to] = [path[index - 1], path[index]];
    const length = distance(from, to);
    if (left <= length || index === path.length - 1) {
      const part = length === 0 ? 0 : Math.min(1, left / length);
      return lerpPoint(from, to, part, { x: 0, y: 0, z: 0, heading: headingTo(from, to) });
    }
    left -= length;
  }
}

function distance(a: Vector3Like, b: Vector3Like): number {
  return Math.hypot(b.x - a.x, b.y - a.y, b.z - a.z);
}

/** The point around which the animal spends its visit. */
export function restPoint(spot: CritterSpot): Vector3Like {
  switch (spot.kind) {
    case 'frog':
      return spot.edge;
    case 'hedgehog':
      return pointAlongPath(spot.path, spot.pause ?? HEDGEHOG_PAUSE);
    case 'dolphin':
      return crossingPoint(spot, 0.5);
    default:
      return spot.perch;
  }
}

/** A point of a dolphin's crossing, at the height of its leaps. */
export function crossingPoint({ from, to, mode, scale }: DolphinSpot, t: number): Vector3Like {
  const point = lerpPoint(from, to, t, { x: 0, y: 0, z: 0 });
  if (mode === 'leap') point.y += LEAP_HEIGHT * scale;
  return point;
}

/** Where the visit leads from and to. */
export function spotEnds(spot: CritterSpot): [Vector3Like, Vector3Like] {
  switch (spot.kind) {
    case 'frog':
      return [spot.water, spot.edge];
    case 'hedgehog':
      return [spot.path[0], spot.path[spot.path.length - 1]];
    case 'dolphin':
      return [spot.from, spot.to];
    default:
      return [spot.perch, spot.away];
  }
}
