// The nursery garden with its benches.

import { inwardSpot, onBothSides, point, propsOf, snailBefore, snailSpot } from '../../ambience/spots';
import type { OrchardPlace } from '../../place';
import { nurseryPlace } from './garden';

export const place: OrchardPlace = {
  looks: [
    [2.4, 32],
    [1.6, 35],
  ],
  ground: { build: nurseryPlace, paved: 4.6 },
  neighbour: { wide: [3.3, 1.3, 1.35], tall: [1.9, -2.1, 1.1], coat: 0xe0708a, look: 1 },
  entry: {
    bushes: [],
    flowers: [
      { at: [-3.5, -4.1], y: 0.22 },
      { at: [3.5, -4.1], y: 0.22 },
    ],
    planters: [],
    visitors: ['snail', 'hummingbird'],
  },
  spots: root => ({
    snail: [
      // The snail creeps along the front edge of a bench, and hides just below it.
      ...propsOf(root, 'orchard-place-bench', 'orchard-nursery-place').map(bench => {
        const edge = bench.localToWorld(point(0, 1.26, 0.45));
        const hide = bench.localToWorld(point(0, 0.96, 0.53)).sub(edge);
        return inwardSpot(bench, 0.75, 1.26, 0.45, hide);
      }),
      ...onBothSides(s => [snailSpot(point(2.75 * s, 0.4, -3.41), point(4.2 * s, 0.4, -3.41))]),
      ...onBothSides(s => [snailSpot(point(2.7 * s, 0.39, -9.82), point(1.1 * s, 0.39, -9.82))]),
      snailBefore(3.6),
    ],
  }),
};
