// The country railway, and the places of its stations, its train and its treats.

import type { Point } from '../../../../../world/kit/drawn';
import type { SkyPlace, Spot } from '../../skyPlace';
import type { LambPlace } from '../../stage/Lamb';
import { COTTON_VIEWS, type Screen } from '../../views';
import { countryRailway } from './country';
import { laneRoutePose } from './lanes';
import type { TrainState } from './rules';

export const place: SkyPlace = {
  setting: 'cotton',
  // The treats and their halos reach the deck's front edge, so the camera aims lower.
  views: { ...COTTON_VIEWS, near: { ...COTTON_VIEWS.near, aim: 1.1, stars: [-10.5, 4.6, -9] } },
  furnish: countryRailway,
  candyFlowers: [2, -9.5],
};

const stationX = (station: number) => 4 * (station - 1);

export const stationSpot = (station: number): Spot => ({ stands: [stationX(station), 0.1, -7], size: 1.7 });

/** The sign with the wanted treat hangs over the roof. */
export const signSpot = (station: number): Spot => ({
  stands: [stationX(station), 3, -7],
  size: 1.7,
});

/** An arrow that points up needs more height than one that points to the side. */
export const switchSpot = (i: number, turned: boolean): Spot => ({
  stands: [i === 0 ? -2.8 : 2.8, turned ? 0.89 : 0.6, -1],
  size: 1.6,
});

/** The train stands at the front until it leaves, then at its station. */
export const trainSpot = ({ arrived, destination }: TrainState): Spot => ({
  stands: arrived ? [stationX(destination), 0.25, -5.5] : [0, 0.25, 2],
  size: 1.5,
});

/** A treat's place in the wagon and its scale, in the train's own space; the first one is nearest to the child. */
export const aboard = (n: number): readonly [at: Point, size: number] => [[-1.58 + 0.46 * n, 0.22, 0], 0.84];

/** Delivered treats lie on the tables beside the station, the first one where the wagon does not hide it. */
export function deliveredSpot(n: number, station: number): Spot {
  const side = station === 2 ? -1 : 1;
  return { at: [stationX(station) + side * (2 - 0.9 * n), 0.77, -5.5], size: 1.15 };
}

export const treatSpot = (sort: number, { wide }: Screen): Spot => ({
  stands: [(sort - 1) * (wide ? 4.5 : 2.7), 0.15, 6.16],
  size: 1.55,
});

export const wheelSpot = ({ wide }: Screen): Spot => ({ stands: [wide ? 4 : 3.2, 0.7, 3.5], size: 1.2 });

/** A little bridge between the rails, shortly before each station. The golden one shows where the train will go. */
export function bridgeSpot(lane: number): Spot & { heading: number } {
  const { position, heading } = laneRoutePose(lane, 0.84);
  return { stands: [position.x, 0.22, position.z], size: 0.95, heading };
}

/** The lamb that waves to the train. */
export const lambPlace = ({ wide }: Screen): LambPlace => ({
  at: [wide ? -5.2 : -3.3, 0.15, 2.6],
  size: 1.2,
  scarf: 0x6fb7c9,
});
