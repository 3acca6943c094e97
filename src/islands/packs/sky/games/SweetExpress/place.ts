// The country railway, and where its stations, its train and all that belongs to it are.

import type { Point } from '../../../../../world/kit/drawn';
import type { SkyPlace, Spot } from '../../skyPlace';
import { COTTON_VIEWS, type Screen } from '../../views';
import { countryRailway } from './country';
import { laneRoutePose } from './lanes';
import type { TrainState } from './rules';

export const place: SkyPlace = {
  setting: 'cotton',
  // The treats reach to the deck's front, with the light around them.
  views: { ...COTTON_VIEWS, near: { ...COTTON_VIEWS.near, aim: 1.1, stars: [-10.5, 4.6, -9] } },
  furnish: countryRailway,
  candyFlowers: [2, -9.5],
};

const stationX = (station: number) => 4 * (station - 1);

export const stationSpot = (station: number): Spot => ({ stands: [stationX(station), 0.1, -7], size: 1.7 });

/** Over the roof. */
export const signSpot = (station: number): Spot => ({
  stands: [stationX(station), 3, -7],
  size: 1.7,
});

/** An arrow that points up reaches lower than one that lies. */
export const switchSpot = (i: number, turned: boolean): Spot => ({
  stands: [i === 0 ? -2.8 : 2.8, turned ? 0.89 : 0.6, -1],
  size: 1.6,
});

/** At its station, or at the depot. */
export const trainSpot = ({ arrived, destination }: TrainState): Spot => ({
  stands: arrived ? [stationX(destination), 0.25, -5.5] : [0, 0.25, 2],
  size: 1.5,
});

/** In the wagon, the first one nearest to the child, in the train's own measure. */
export const aboard = (n: number): readonly [at: Point, size: number] => [[-1.58 + 0.46 * n, 0.22, 0], 0.84];

/** On the tables beside the station. */
export function deliveredSpot(n: number, station: number): Spot {
  const side = station === 2 ? -1 : 1;
  return { at: [stationX(station) + side * (1.1 + 0.9 * n), 0.77, -5.5], size: 1.15 };
}

export const treatSpot = (sort: number, { wide }: Screen): Spot => ({
  stands: [(sort - 1) * (wide ? 4.5 : 2.7), 0.15, 6.16],
  size: 1.55,
});

export const wheelSpot = ({ wide }: Screen): Spot => ({ stands: [wide ? 4 : 3.2, 0.7, 3.5], size: 1.2 });

/** Between the rails, shortly before the station. */
export function bridgeSpot(lane: number): Spot & { heading: number } {
  const { position, heading } = laneRoutePose(lane, 0.84);
  return { stands: [position.x, 0.22, position.z], size: 0.95, heading };
}

/** The place, the size and the scarf of the lamb that waves the train off. */
export const lambOf = ({ wide }: Screen) => [[wide ? -5.2 : -3.3, 0.15, 2.6], 1.2, 0x6fb7c9] as const;
