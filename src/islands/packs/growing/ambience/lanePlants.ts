// What grows along the lane, for the games that stand on it.

import type { OrchardEntry } from '../place';

export const FAR_BUSHES: OrchardEntry['bushes'] = [
  { at: [-3.4, -6.6], sit: [-1.7, -5.4] },
  { at: [3.5, -7], sit: [1.2, -5.4] },
];

export const LANE_PLANTS: Pick<OrchardEntry, 'flowers' | 'planters'> = {
  flowers: [{ at: [-4, -3.2] }, { at: [4, -2.6] }],
  planters: [
    { at: [-2.9, -4.5], turn: 0.12 },
    { at: [3, -4.2], turn: -0.12 },
  ],
};
