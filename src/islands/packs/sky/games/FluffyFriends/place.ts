// The salon, and the places of the friend, the tools and the presents in it.

import type { SkyPlace, Spot } from '../../skyPlace';
import { COTTON_VIEWS, type Screen } from '../../views';
import { bowX, salon, toolX } from './salon';

export const place: SkyPlace = { setting: 'cotton', views: COTTON_VIEWS, furnish: salon };

export const SPOTS = {
  friend: { stands: [0, 0.6, 0], size: 3 },
  /** The star of the cuddle sits on a cloud. */
  heart: { stands: [3.5, 4, -1], size: 1.5 },
  /** The eaten treat, too small to be seen in the friend's mouth. */
  eaten: { at: [0, 3, 1.7], size: 0.1 },
} as const satisfies Record<string, Spot>;

const onCounter = (i: number, size: number, { wide }: Screen): Spot => ({
  stands: [toolX(i, wide), 0.86, 6.1],
  size,
});

export const brushSpot = (screen: Screen): Spot => onCounter(0, 1.75, screen);
export const spongeSpot = (screen: Screen): Spot => onCounter(1, 1.75, screen);
export const TREAT_SIZE = 1.6;
export const treatSpot = (screen: Screen): Spot => onCounter(2, TREAT_SIZE, screen);

export const bowSpot = (i: number, { wide }: Screen): Spot => ({
  stands: [bowX(i, wide), 1.18, 4.5],
  size: 1.75,
});

/** How large a tangle, a stain and the bow are on the fur, in the friend's own units. */
export const ON_FUR = { tangle: 0.38, stain: 0.56, bow: 0.62 };
