// The market square.

import { inwardSpot, point, propsOf } from '../../ambience/spots';
import type { OrchardPlace } from '../../place';
import { marketPlace } from './square';

export const place: OrchardPlace = {
  looks: [
    [2.1, 33],
    [1.2, 34],
  ],
  ground: { build: marketPlace, paved: 6.6 },
  cottage: { x: 0, turn: 0.1 },
  entry: {
    bushes: [
      { at: [-2.8, -8.2], sit: [-2.4, -5.9] },
      { at: [2.8, -8.3], sit: [2.2, -5.7] },
    ],
    flowers: [{ at: [-4.3, -7.65] }, { at: [4.4, -7.55] }],
    planters: [],
    visitors: ['rabbit', 'hummingbird'],
  },
  /**
   * The stall hides much of what is behind it, so the rabbit also comes in from the side, in front of the cart and across
   * from the hen.
   */
  spots: root => ({
    rabbit: [
      [3.8, 1.9],
      [3.4, 3.2],
      [1.1, 3.5],
    ].map(([x, z]) => ({ at: point(x, 0, z), from: point(8.5, 0, z), heading: -1.2, side: 1 })),
    snail: propsOf(root, 'orchard-place-produce-crate', 'orchard-market-place').map(crate =>
      inwardSpot(crate, 0.45, 0.44, 0.42),
    ),
  }),
};
