// The street where the pearl workshop stands.

import { ball } from '../../../world/kit/drawn';
import { coralSprig } from '../models/props';
import { plateCorals, reefRock, scallopShell } from '../reef/growths';
import { BANK, CALM_CORALS, type ReefPlace } from '../reef/place';
import { shellShop } from './shellShop';

export const place: ReefPlace = {
  name: 'pearls',
  views: { wide: [0, 5.7, 10.5], tall: [0, 8.1, 18], target: [0, 1.5, 0] },
  near: [0.8, 0.5],
  water: 0x246c7d,
  sand: 0xb49c79,
  corals: CALM_CORALS,
  vents: [
    [-1.7, -5.6],
    [1.8, -5.3],
  ],
  swimmers: 4,
  crabs: 1,
  banks: {
    least: 4.7,
    build(stage, bank, side) {
      const left = side < 0;
      reefRock(stage, bank, 0x997f79, ...BANK);
      const shell = scallopShell(stage, bank, left ? 0xbb827d : 0xc5a07e, 1.4, 2.4);
      shell.position.set(-0.2 * side, 0.5, -0.3);
      shell.rotation.y = -0.45 * side;
      for (const pearl of [-1, 0, 1]) ball(stage, bank, 0xbca9b8, [0.42 * pearl - 0.3 * side, 1.02, 1], 0.18);
      plateCorals(stage, bank, left ? 0xff9a7a : 0xc08df0, [-0.75 * side, 0.82, 0.5], side);
      const sprig = coralSprig(stage, bank, left ? 2 : 0);
      sprig.position.set(-1.6 * side, 0.6, -1.2);
    },
  },
  build: shellShop,
};
