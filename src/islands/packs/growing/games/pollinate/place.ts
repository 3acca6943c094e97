// The bee garden, beside the lane.

import { flowerPerch } from '../../../../../activities/ambient/hummingbird';
import { FAR_BUSHES, LANE_PLANTS } from '../../ambience/lanePlants';
import { point, snailBefore } from '../../ambience/spots';
import type { OrchardPlace } from '../../place';
import { buzzing } from './buzzing';

export const place: OrchardPlace = {
  looks: [
    [2.4, 33],
    [1.65, 36],
  ],
  neighbour: { wide: [3.2, 0.7, 1.35], tall: [1.85, 1.8, 0.92], coat: 0x8f78cf, look: 2 },
  // Berries, since no other flowers should distract from those on the tree.
  berries: true,
  entry: { ...LANE_PLANTS, bushes: FAR_BUSHES, visitors: ['hummingbird', 'snail'] },
  spots: () => ({
    // The hen walks past the left flower, and the sign of another round takes the place of the middle one.
    hummingbird: [flowerPerch(point(1.1, 0.38, 3))],
    snail: [snailBefore(3.6)],
  }),
  life: buzzing,
};
