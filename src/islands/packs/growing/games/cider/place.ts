// The cider house, at the lane.

import { point, snailBefore } from '../../ambience/spots';
import type { OrchardPlace } from '../../place';

export const place: OrchardPlace = {
  looks: [
    [2.5, 33],
    [1.75, 36],
  ],
  cottage: { x: -9, turn: -0.12 },
  neighbour: { wide: [3.4, -0.3, 1.4], tall: [1.72, -2.15, 1.05], coat: 0x4fa39a, look: 1 },
  entry: {
    bushes: [
      { at: [-3.4, -5.2], sit: [-4, -3] },
      { at: [3.4, -5.2], sit: [6.1, -4.8] },
      { at: [-4.25, 0.4], sit: [-3.2, -0.9] },
      { at: [4.4, 0.9], sit: [3, 1.9] },
    ],
    flowers: [{ at: [-4.1, -5.3] }, { at: [4.2, -5.7] }],
    planters: [
      { at: [-4, -1.9], turn: 0.1 },
      { at: [4, -2.3], turn: -0.1 },
    ],
    visitors: ['rabbit', 'snail'],
  },
  /**
   * The shed fills a tall screen, so the rabbit comes in from the side, in front of the tub and across from the hen.
   */
  spots: () => ({
    rabbit: [{ at: point(0.9, 0, 3.2), from: point(4.2, 0, 3.2), heading: -1.2, side: 1 }],
    snail: [snailBefore(3.2)],
  }),
  water: { x: [-1.7, 1.7], z: [1.6, 2.4], height: 0.627 },
};
