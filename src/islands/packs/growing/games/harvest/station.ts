// The station on the map: a fruit tree, and a basket with an apple.

import type { Station } from '../../map/station';
import { orchardBasket, orchardFruit, orchardTree } from '../../props';

export const station: Station = {
  x: -3,
  z: -2.6,
  furnish(kit, station) {
    orchardTree(kit, station, 0.62, true);
    const basket = orchardBasket(kit, station, 0.9);
    basket.position.set(0.55, 0, 0.85);
    const apple = orchardFruit(kit, basket, 0);
    apple.position.y = 0.35;
  },
};
