// How far the child may look around: over the whole sea, or a few steps from the middle of an island.

import { CAMERA_OFFSET, MAP_STOPS } from '../layout';

interface Point {
  x: number;
  y: number;
  z: number;
}

const SEA_MARGIN = 10;
const NEARER = 1;
const LIMITS = (['x', 'z'] as const).map(axis => {
  const places = MAP_STOPS.map(stop => stop[axis]);
  return [Math.min(...places) - SEA_MARGIN, Math.max(...places) + SEA_MARGIN] as const;
});
const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** The sea-level point that shows at the same place of the screen. */
function seenAt({ x, y, z }: Point): { x: number; z: number } {
  return { x: x - (CAMERA_OFFSET.x * y) / CAMERA_OFFSET.y, z: z - (CAMERA_OFFSET.z * y) / CAMERA_OFFSET.y };
}

/** The stop that shows nearest to what the camera looks at; of two equally near ones the later. */
export function nearestStop(target: Point): number {
  const eye = seenAt(target);
  const distances = MAP_STOPS.map(stop => {
    const at = seenAt(stop);
    return Math.hypot(at.x - eye.x, at.z - eye.z);
  });
  return distances.lastIndexOf(Math.min(...distances));
}

/** The target kept over the sea, at the height of the nearest island; a change of height leaves the picture. */
export function constrainToSea(target: Point): Point {
  const { y } = MAP_STOPS[nearestStop(target)];
  const raised = (y - target.y) / CAMERA_OFFSET.y;
  return {
    x: clamp(target.x + CAMERA_OFFSET.x * raised, ...LIMITS[0]),
    y,
    z: clamp(target.z + CAMERA_OFFSET.z * raised, ...LIMITS[1]),
  };
}

/** The reach grows with the zoom. */
export function panReach(detailZoom: number): number {
  return 4 + 2.5 * (detailZoom - 1);
}

export function constrainToIsland(
  target: Point,
  centre: { x: number; z: number },
  detailZoom: number,
): Point {
  const reach = panReach(detailZoom);
  return {
    x: clamp(target.x, centre.x - reach, centre.x + reach),
    y: target.y,
    z: clamp(target.z, centre.z - reach, centre.z + NEARER + reach),
  };
}
