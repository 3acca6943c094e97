// The grotto where the orchestra plays.

import { plateCorals, reefRock, tubeSponges } from '../reef/growths';
import { BANK, CALM_CORALS, type ReefPlace } from '../reef/place';
import { concertGrotto } from './grotto';

export const place: ReefPlace = {
  name: 'orchestra',
  views: { wide: [0, 4.8, 11.8], tall: [0, 6, 16], target: [0, 1, -1] },
  near: [0.84, -0.3],
  water: 0x164d70,
  sand: 0x758f9b,
  corals: CALM_CORALS,
  vents: [
    [-2.3, -7.1],
    [2.4, -6.6],
  ],
  swimmers: 4,
  crabs: 1,
  banks: {
    least: 5.5,
    build(stage, bank, side) {
      reefRock(stage, bank, 0x555d83, ...BANK);
      tubeSponges(stage, bank);
      plateCorals(stage, bank, 0x6eb196, [-0.9 * side, 0.95, 0.9], -side);
    },
  },
  build: concertGrotto,
  floorEnds: 8.2,
};
