// How far the child may look around: over the whole sea, or a few steps from the middle of an island.

import type { Vector3Like } from 'three';
import { clamp } from '../kit/easing';
import { atHeight, groundStep, MAP_STOPS, stopIndex } from '../layout';
import type { Look } from './look';

const SEA_MARGIN = 10;
const NEARER = 1;
/** The step on the sea that shows as one unit to the right. */
const RIGHT = groundStep(1, 0);
const rightOf = ({ x, z }: Vector3Like) => x * RIGHT.x + z * RIGHT.z;
const ends = (placeOf: (stop: Vector3Like) => number) => {
  const places = MAP_STOPS.map(placeOf);
  return [Math.min(...places) - SEA_MARGIN, Math.max(...places) + SEA_MARGIN] as const;
};
/** `right` cuts off the corners, where only water would show. */
const LIMITS = {
  x: ends(stop => stop.x),
  z: ends(stop => atHeight(stop, 0).z),
  right: ends(stop => rightOf(atHeight(stop, 0))),
};

/** The stop that shows nearest to what the camera looks at; of two equally near ones the later. */
export function nearestStop(target: Vector3Like): number {
  const eye = atHeight(target, 0);
  const distances = MAP_STOPS.map(stop => {
    const at = atHeight(stop, 0);
    return Math.hypot(at.x - eye.x, at.z - eye.z);
  });
  return distances.lastIndexOf(Math.min(...distances));
}

/** Keeps the target over the sea, at the height of the nearest island. A change of height does not move the picture. */
export function constrainToSea(target: Vector3Like): Vector3Like {
  const sea = atHeight(target, 0);
  const back = clamp(rightOf(sea), ...LIMITS.right) - rightOf(sea);
  const seen = {
    x: clamp(sea.x + back * RIGHT.x, ...LIMITS.x),
    y: 0,
    z: clamp(sea.z + back * RIGHT.z, ...LIMITS.z),
  };
  return atHeight(seen, MAP_STOPS[nearestStop(seen)].y);
}

/** How far from an island's middle the child may look: farther when zoomed in. */
function panReach(detailZoom: number): number {
  return 4 + 2.5 * (detailZoom - 1);
}

export function constrainToIsland(
  target: Vector3Like,
  centre: { x: number; z: number },
  detailZoom: number,
): Vector3Like {
  const reach = panReach(detailZoom);
  return {
    x: clamp(target.x, centre.x - reach, centre.x + reach),
    y: target.y,
    z: clamp(target.z, centre.z - reach, centre.z + NEARER + reach),
  };
}

/** Keeps the target within what the view allows. */
export function constrainPan(
  { view, detailIsland, touchTour, detailZoom }: Look,
  target: Vector3Like,
): Vector3Like {
  if (view === 'sea') return touchTour ? target : constrainToSea(target);
  // The kingdom lies below the main island.
  const centre = view === 'underwater' ? { x: 0, z: 0 } : MAP_STOPS[stopIndex(detailIsland)];
  return constrainToIsland(target, centre, detailZoom);
}
