// What dresses the tideways: a bright beach where the turtles set out, corals on the dunes behind their cove, and more
// of them before the beach, where a tall screen shows a good deal of sand.

import type { Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { seededRandom } from '../../../world/kit/shapes';
import { coralPatch } from './garden';
import { beach, duneHeight } from './seabed';

/** [x, z, size] */
const ON_DUNES = [
  [-3.9, -9.3, 1],
  [-1.6, -10.2, 0.85],
  [0.9, -9.8, 0.95],
  [3.6, -9.6, 1.05],
] as const;
/** The outer ones fill the sides of a wide screen, the last ones the foot of a tall one. */
const ON_SAND = [
  [-5.5, 3, 0.62],
  [5.7, 3.1, 0.62],
  [-7.4, 5.3, 0.85],
  [7.6, 5.1, 0.8],
  [-5.5, 8, 0.5],
  [5.7, 7.9, 0.55],
  [-3.4, 11.3, 0.75],
  [2.6, 12.2, 0.62],
] as const;

export function tideFlat(stage: ActivityStage, root: Object3D): void {
  beach(stage, root);
  const draw = seededRandom(21);
  for (const [x, z, size] of ON_DUNES) coralPatch(stage, root, [x, duneHeight(x, z) - 0.1, z], size, draw);
  for (const [x, z, size] of ON_SAND) coralPatch(stage, root, [x, -0.06, z], size, draw);
}
