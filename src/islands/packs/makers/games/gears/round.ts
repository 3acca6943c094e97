// Which gears a round needs, and where their axles stand.

import { shifted } from '../../rules/rounds';

/** The size of the gear that each axle needs. */
export const gearSizesByAxle = (round: number): number[] => shifted([2, 0, 1], round, 3);
export const gearPitchRadius = (size: number): number => 0.3 + 0.1 * size;
export const gearTeeth = (size: number): number => 12 + 4 * size;

/** Where the axles stand so that the round's gears mesh, with their rims symmetric about the middle. */
export function gearAxlePositions(round: number): [x: number, y: number][] {
  const [first, middle, last] = gearSizesByAxle(round).map(gearPitchRadius);
  const centre = first - last;
  return [
    [centre - first - middle, 0],
    [centre, 0],
    [centre + middle + last, 0],
  ];
}
