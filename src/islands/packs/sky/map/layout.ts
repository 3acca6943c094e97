// Where the stations and landmarks of both sky islands stand, and where there is room beside them.

import { settings } from '../../../../core/settings';

/** x and z of each station: first the back row, then the front row. */
export const SKY_STATION_SPOTS = [
  [-3.2, -2.6],
  [0, -3.6],
  [3.25, -2.25],
  [-3.25, 1.75],
  [0.1, 2.4],
  [3.45, 1.65],
] as const;
/** The three tall landmarks stand on the edge, behind the front row. */
export const SKY_LANDMARK_ANGLES = [3.25, 4.25, 5.2] as const;
export const SKY_COAST_RINGS = [
  [0.84, 0.02],
  [0.97, 0.24],
  [1, 0.44],
  [0.98, 0.58],
  [0.94, 0.64],
] as const;

const CENTRE_GAP = 1.25;
const PATH_GAP = 0.42;

export const skyStill = () => settings.reducedMotion;

/** Whether a decoration at this place is clear of the middle, the stations and their paths. */
export function skyClear(x: number, z: number, gap = 1.25): boolean {
  if (Math.hypot(x, z) < CENTRE_GAP) return false;
  return SKY_STATION_SPOTS.every(([spotX, spotZ]) => {
    const along = (x * spotX + z * spotZ) / (spotX ** 2 + spotZ ** 2);
    const path = Math.min(1, Math.max(0, along));
    const offSpot = Math.hypot(x - spotX, z - spotZ);
    return offSpot >= gap && Math.hypot(x - path * spotX, z - path * spotZ) >= PATH_GAP;
  });
}
