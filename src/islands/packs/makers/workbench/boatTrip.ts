// The loop that a finished boat sails: off to the right, round behind its place, and back from the left.

import type { Object3D } from 'three';
import { clamp01 } from '../../../../world/kit/easing';
import { TAU } from '../../../../world/kit/shapes';

const HALF_WIDTH = 0.45;
const HALF_DEPTH = 1.2;

/** A point of the loop, seen from the boat's place. With a heading of 0 the bow points along +x. */
function boatTripPoint(progress: number): { x: number; z: number; heading: number } {
  const angle = TAU * clamp01(progress);
  const [along, across] = [HALF_WIDTH * Math.cos(angle), HALF_DEPTH * Math.sin(angle)];
  return {
    x: HALF_WIDTH * Math.sin(angle),
    z: HALF_DEPTH * (Math.cos(angle) - 1),
    heading: Math.atan2(across, along),
  };
}

/** Sails a boat round the loop from where it was built. */
export function sailTrip(boat: Object3D): (progress: number) => void {
  const rest = boat.position.clone();
  return progress => {
    const { x, z, heading } = boatTripPoint(progress);
    boat.position.set(rest.x + x, rest.y, rest.z + z);
    boat.rotation.y = heading;
  };
}
