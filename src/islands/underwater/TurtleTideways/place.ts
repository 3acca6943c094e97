// The lagoon through which the turtles swim home.

import type { ReefPlace } from '../reef/place';
import { layeredReef, overgrownBank } from '../reef/terraces';
import { tideFlat } from './tideFlat';

export const place: ReefPlace = {
  name: 'tides',
  views: { wide: [0, 9, 16], tall: [0, 12.5, 24], target: [0, 0.1, -0.8] },
  near: [0.82, -1.3],
  water: 0x176d80,
  sand: 0x819b83,
  // Paler than elsewhere, since the turtles queue in front of them.
  corals: { colour: 0.56, light: 0.9 },
  vents: [
    [-4.6, -8.2],
    [4.2, -9.4],
  ],
  swimmers: 2.2,
  crabs: 1.15,
  banks: {
    least: 6.6,
    build: overgrownBank({ height: 2.8, fans: [0xf0b04a, 0x83ab79], plates: 0x689f91 }),
  },
  build(stage) {
    layeredReef(stage, 'tides', { front: 0x648d7f, fans: [0xf0a040, 0x9594bb], ledges: 0x83a898 });
    tideFlat(stage);
  },
};
