// The ladder under the fruit tree, beside the lane.

import { FAR_BUSHES, LANE_PLANTS } from '../../ambience/lanePlants';
import type { OrchardPlace } from '../../place';

export const place: OrchardPlace = {
  looks: [
    [2.5, 33],
    [1.6, 35],
  ],
  neighbour: { wide: [3.35, -0.9, 1.45], tall: [1.9, 0.2, 0.92], coat: 0x4d8fc4, look: 0 },
  entry: {
    ...LANE_PLANTS,
    bushes: [...FAR_BUSHES, { at: [-4.4, 0.6], sit: [-3.4, -0.6] }, { at: [4.5, 0], sit: [3.5, 0.7] }],
    visitors: ['rabbit', 'hummingbird'],
  },
};
