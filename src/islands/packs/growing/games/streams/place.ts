// The water garden between the hills.

import { onBothSides, point, snailSpot } from '../../ambience/spots';
import type { OrchardPlace } from '../../place';
import { streamsPlace } from './meadow';

export const place: OrchardPlace = {
  looks: [
    [1.4, 36],
    [0.9, 39],
  ],
  camera: { distance: 13, aim: 1.5 },
  ground: { build: streamsPlace, paved: 3.2 },
  neighbour: { wide: [3.65, 1.8, 1.3], tall: [1.05, -1.3, 1], coat: 0xf0a83e, look: 1 },
  sign: [1.35, 0.8, 3.3],
  entry: {
    bushes: [
      { at: [-2.8, -8.2], sit: [-1.5, -7.3] },
      { at: [2.2, -8.2], sit: [0.7, -7.3] },
      { at: [4.5, 2.6], sit: [3, 3.25] },
    ],
    flowers: [],
    planters: [],
    visitors: ['rabbit', 'snail'],
  },
  spots: () => ({
    snail: onBothSides(s => [
      snailSpot(point(3.66 * s, 0.4, 0.9), point(3.66 * s, 0.4, -2), point(-0.08 * s, -0.3, 0)),
      snailSpot(point(0.9 * s, 0.21, -4.3), point(2.6 * s, 0.21, -4.3)),
      snailSpot(point(0.7 * s, 0.3, 3.06), point(2.5 * s, 0.3, 3.06)),
    ]),
  }),
  water: { x: [-2.5, 2.5], z: [2.05, 2.75], height: 0.166 },
  /** The ducks keep clear of the pump. */
  fowl: { kind: 'duck', wide: [-2.3, 4, 0.8, 0.35], tall: [0, 5.16, 1.15, 0.21] },
};
