// How far the child may look around: over the whole sea, or a few steps from the middle of an island.

import type { Vector3Like } from 'three';
import { clamp } from '../kit/easing';
import { atHeight, MAP_STOPS, stopIndex } from '../layout';
import type { Look } from './look';

const SEA_MARGIN = 10;
const NEARER = 1;
const LIMITS = (['x', 'z'] as const).map(axis => {
  const places = MAP_STOPS.map(stop => atHeight(stop, 0)[axis]);
  return [Math.min(...places) - SEA_MARGIN, Math.max(...places) + SEA_MARGIN] as const;
});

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
  const { x, z } = atHeight(target, 0);
  const seen = { x: clamp(x, ...LIMITS[0]), y: 0, z: clamp(z, ...LIMITS[1]) };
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
