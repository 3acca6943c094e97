// The market square.

import { inwardSpot, propsOf } from '../../ambience/spots';
import type { OrchardPlace } from '../../place';
import { marketPlace } from './square';

export const place: OrchardPlace = {
  looks: [
    [2.1, 33],
    [1.8, 43],
    [2.35, 47],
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
  spots: root => ({
    snail: propsOf(root, 'orchard-place-produce-crate', 'orchard-market-place').map(crate =>
      inwardSpot(crate, 0.45, 0.44, 0.42),
    ),
  }),
};
