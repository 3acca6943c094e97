// How the friends swim: to and fro around their spots, home to a seat in their shelter, and which way they look.
// Pure.

import type { Vector3Like } from 'three';
import { shortWay } from '../../world/kit/modulo';
import type { SeaFriend } from '../adventureRules';

const { abs, cos, PI, sin } = Math;

/** Turns of a friend's body about the upright axis. */
const HEADING = { right: 0, left: PI };
/** `turned`: how far a friend at home turns from the other one to the child, in radians. */
const SEAT = { aside: 0.48, height: 0.65, front: 0.7, turned: 0.8 };
/** A friend that moves less than this to the side, as when it swims straight up, keeps its heading. */
const SIDEWAYS = 0.05;
const NEARLY_BACK = PI - 0.01;

interface Swim {
  position: Vector3Like;
  heading: number;
}

/** A place in a shelter, and where the friend there looks. */
export interface Seat extends Vector3Like {
  heading: number;
}

export function idleSwim(base: Vector3Like, index: number, time: number, reduced: boolean): Swim {
  const phase = (reduced ? 0 : 0.64 * time) + 1.7 * index;
  const heading = cos(phase) >= 0 ? HEADING.right : HEADING.left;
  if (reduced) return { position: base, heading };
  const position = {
    x: base.x + 0.24 * sin(phase),
    y: base.y + 0.1 * sin(0.87 * time + index),
    z: base.z + 0.12 * sin(0.65 * phase),
  };
  return { position, heading };
}

/** Two friends live in each shelter: the first in the row sits on the left. */
export function homeSeat(shelter: Vector3Like, friends: readonly SeaFriend[], index: number): Seat {
  const { kind } = friends[index];
  const first = !friends.slice(0, index).some(friend => friend.home && friend.kind === kind);
  return {
    x: shelter.x + (first ? -SEAT.aside : SEAT.aside),
    y: SEAT.height,
    z: shelter.z + SEAT.front,
    heading: first ? HEADING.right - SEAT.turned : HEADING.left + SEAT.turned,
  };
}

/** The heading of a friend that swims from one point to another. If it swims straight up or down, it keeps its own. */
export function headingTo(from: Vector3Like, to: Vector3Like, heading: number): number {
  const way = to.x - from.x;
  if (abs(way) <= SIDEWAYS) return heading;
  return way > 0 ? HEADING.right : HEADING.left;
}

/** The shorter turn between two headings. A friend that turns right around faces the child on the way. */
export function turnBetween(from: number, to: number): number {
  const turn = shortWay(to - from);
  if (abs(turn) < NEARLY_BACK) return turn;
  return cos(from) > 0 ? -PI : PI;
}
