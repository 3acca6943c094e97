// The fairground, and the places of the carousel, its riders and the signs.

import type { Point } from '../../../../../world/kit/drawn';
import type { SkyPlace, Spot } from '../../skyPlace';
import { fairground } from './fairground';

export const place: SkyPlace = {
  setting: 'cotton',
  views: {
    aim: 1.6,
    again: { wide: [5.2, 6.3], tall: [1.3, 8.5] },
    near: { fov: 42, aim: 1.1, stars: [-11.3, 5.2, -9] },
  },
  furnish: fairground,
  candyFlowers: [5.2, -7],
  fullFront: true,
};

export const SPOTS = {
  carousel: { stands: [0, 0.15, -1.5], size: 2.5 },
  // Large enough to be pressed on a phone.
  listen: { stands: [-4.1, 1, 1.5], size: 1.75 },
  mode: { stands: [4.1, 1, 1.5], size: 1.75 },
} as const satisfies Record<string, Spot>;

export const friendSpot = (friend: number): Spot => ({ stands: [2.6 * (friend - 1), 0.21, 6.4], size: 1.05 });

/** Where the other friends of a kind wait behind the first one, so that each shows its face. */
export const BEHIND = [
  [-0.65, 1.85],
  [0.65, 1.85],
  [0, 3.1],
] as const;

/** The carousel's angle at rest: the first seat is in front, and no pole hides a seat. */
export const REST = (-3 * Math.PI) / 4;

/** A seat's place and a rider's scale, in the carousel's own space. */
export function onCarousel(seat: number): readonly [at: Point, size: number] {
  const angle = (seat * Math.PI) / 2;
  return [[0.65 * Math.cos(angle), -0.15, 0.65 * Math.sin(angle)], 0.42];
}
