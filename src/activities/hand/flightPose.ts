// How a thing that was let go flies to its place, or home. Pure, in the world.

import { Quaternion, Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import type { ObjectPose } from '../kits/carry';

/** A thing that flies by itself, such as a bee, arrives after this part of the time and then turns upright. */
const ARRIVED = 0.8;

export interface FlightPath {
  from: ObjectPose;
  to: ObjectPose;
  via?: readonly Vector3[];
  /** How high it hops on the way, as seen at its goal. */
  hop?: number;
  /** It turns along its way, as a bee does. */
  flies?: boolean;
}

export function flightPose({ from, to, via = [], hop = 0, flies }: FlightPath, part: number): ObjectPose {
  const eased = ease(flies ? part / ARRIVED : part);
  const stops = [from.position, ...via, to.position];
  const way = eased * (stops.length - 1);
  const leg = Math.min(stops.length - 2, Math.floor(way));
  const along = leg === 0 ? evenly(way, from.scale.y / to.scale.y) : way - leg;
  const position = stops[leg].clone().lerp(stops[leg + 1], along);
  const scale = from.scale.clone().lerp(to.scale, leg === 0 ? along : 1);
  // Near the camera, where a thing is scaled down, it hops less high.
  position.y += hop * Math.min(1, scale.y / to.scale.y) * Math.sin(Math.PI * part);
  const heading = flies ? headingAlong(from.position, to.position) : from.quaternion.clone();
  return {
    position,
    scale,
    quaternion: heading.slerp(to.quaternion, flies ? clamp01((part - ARRIVED) / (1 - ARRIVED)) : eased),
  };
}

/**
 * Under the finger a thing is near the camera and scaled down, so that a short distance looks long there. Returns how
 * much of its way the thing must have behind it to be seen at this `part`.
 */
function evenly(part: number, nearness: number): number {
  return Number.isFinite(nearness) ? (part * nearness) / (1 - part + part * nearness) : part;
}

const RIGHT = new Vector3(1, 0, 0);
const UP = new Vector3(0, 1, 0);
const AHEAD = new Vector3(0, 0, 1);

/** The rotation that turns a thing's +x from one point towards another, and keeps its back up. */
export function headingAlong(from: Vector3, to: Vector3): Quaternion {
  const way = to.clone().sub(from);
  if (way.lengthSq() === 0) way.copy(RIGHT);
  const climb = Math.atan2(way.y, Math.hypot(way.x, way.z));
  return new Quaternion()
    .setFromAxisAngle(UP, Math.atan2(-way.z, way.x))
    .multiply(new Quaternion().setFromAxisAngle(AHEAD, climb));
}
