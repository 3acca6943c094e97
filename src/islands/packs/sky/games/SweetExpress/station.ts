// The station on the map: the train at its station.

import { SIDES } from '../../../../../world/kit/shapes';
import { type BuildStation, FLOOR } from '../../map/Station';

export const station: BuildStation = s => {
  s.house(0xe7bf9b, 0, -0.45, 1.5, 1.15, 0.7);
  s.pyramid(0xb89dc7, [0, 1.42, -0.45], 1.15, 0.7);
  for (const side of SIDES) s.window(0.5 * side, 0.65, -0.08);
  s.box(0x957f9d, [0, 0.35, -0.08], 0.36, 0.8, 0.08);
  s.box(0xd1a2c2, [0, 0.96, 0.2], 1.7, 0.1, 0.5, 0.04).rotation.x = 0.2;
  for (let i = 0; i < 8; i++) s.box(0xb18b77, [-0.98 + 0.28 * i, FLOOR + 0.08, 0.55], 0.11, 0.16, 0.6, 0.02);
  for (const z of [0.4, 0.7]) s.box(0xaaa0b8, [0, FLOOR + 0.18, z], 2.2, 0.06, 0.05, 0.02);
  return s.model('train', [0.42, 0.44, 0.55], 0.52, 0xd391bc);
};
