// How a thing that was let go flies to its place, or home. Pure, in the world.

import { Quaternion, Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import type { ObjectPose } from '../kits/carry';

/** What flies by itself arrives after this part of the time, and then turns upright. */
const ARRIVED = 0.8;

export interface Way {
  from: ObjectPose;
  to: ObjectPose;
  via?: readonly Vector3[];
  /** How high it leaps on the way, as seen at its goal. */
  hop?: number;
  /** Heads along its way, as a bee does. */
  flies?: boolean;
}

export function flightPose({ from, to, via = [], hop = 0, flies }: Way, part: number): ObjectPose {
  const eased = ease(flies ? part / ARRIVED : part);
  const stops = [from.position, ...via, to.position];
  const way = eased * (stops.length - 1);
  const leg = Math.min(stops.length - 2, Math.floor(way));
  const along = leg === 0 ? evenly(way, from.scale.y / to.scale.y) : way - leg;
  const position = stops[leg].clone().lerp(stops[leg + 1], along);
  const scale = from.scale.clone().lerp(to.scale, leg === 0 ? along : 1);
  // What is still near the eye, and small there, leaps as much less.
  position.y += hop * Math.min(1, scale.y / to.scale.y) * Math.sin(Math.PI * part);
  const heading = flies ? headingAlong(from.position, to.position) : from.quaternion.clone();
  return {
    position,
    scale,
    quaternion: heading.slerp(to.quaternion, flies ? clamp01((part - ARRIVED) / (1 - ARRIVED)) : eased),
  };
}

/**
 * Under the finger a thing is nearer to the eye, and smaller by so much. There a short way looks long: this is how far
 * it is to go to be seen at that part of its way.
 */
function evenly(part: number, nearness: number): number {
  return Number.isFinite(nearness) ? (part * nearness) / (1 - part + part * nearness) : part;
}

const RIGHT = new Vector3(1, 0, 0);
const UP = new Vector3(0, 1, 0);
const AHEAD = new Vector3(0, 0, 1);

/** Turns what looks to +x from one point to another, and keeps its back up. */
export function headingAlong(from: Vector3, to: Vector3): Quaternion {
  const way = to.clone().sub(from);
  if (way.lengthSq() === 0) way.copy(RIGHT);
  const climb = Math.atan2(way.y, Math.hypot(way.x, way.z));
  return new Quaternion()
    .setFromAxisAngle(UP, Math.atan2(-way.z, way.x))
    .multiply(new Quaternion().setFromAxisAngle(AHEAD, climb));
}
