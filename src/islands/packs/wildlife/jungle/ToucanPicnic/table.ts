// The furniture of the picnic: a bench with a striped cloth for the bowls, a low one for the fruit, and flags between
// the trees.

import type { Object3D } from 'three';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

export const SERVING_BENCH = { z: 2.6, length: 5.7, depth: 2.1, height: 1.55, top: 1.69 };
const FRUIT_BENCH = { z: 0.1, length: 5.3, depth: 1.3, height: 1.15 };

const CREAM = 0xfbf0d8;
const CORAL = 0xe98a78;
const STRIPES = 11;
const HANGING = 0.7;
const FLAGS = [CORAL, CREAM, 0x6fb7ae, 0xf0c25a];
/** From lantern to lantern, behind the toucans. */
const LINE: readonly Point[] = [
  [-4.3, 3.45, -2.8],
  [-2.2, 3.05, -3.7],
  [0, 2.95, -4],
  [2.2, 3.05, -3.7],
  [4.3, 3.45, -2.8],
];

export function layTheTable(root: Object3D, kit: JungleKit): void {
  const { c } = kit;
  for (const { z, length, depth, height } of [SERVING_BENCH, FRUIT_BENCH])
    kit.bench(root, 0, z, length, depth, height);
  const cloth = c.group(root, 0, SERVING_BENCH.top, SERVING_BENCH.z);
  const width = 5.5 / STRIPES;
  for (let stripe = 0; stripe < STRIPES; stripe++) {
    const colour = stripe % 2 ? CORAL : CREAM;
    const x = width * (stripe - (STRIPES - 1) / 2);
    kit.plank(cloth, colour, [x, 0.005, 0], [width + 0.004, 0.03, SERVING_BENCH.depth + 0.08], 0.01);
    const edge = SERVING_BENCH.depth / 2 + 0.03;
    kit.plank(cloth, colour, [x, -HANGING / 2, edge], [width + 0.004, HANGING, 0.03], 0.01);
    ball(c, cloth, colour, [x, -HANGING, edge], width / 2, 0.16, 0.016, { far: true });
  }
  withoutShadows(kit.merge(cloth));
  const rest = kit.plank(root, 0xb98450, [-2.55, 1.82, 2], [0.34, 0.34, 0.16], 0.04);
  rest.rotation.x = -0.95;
  flags(root, kit);
}

function flags(root: Object3D, kit: JungleKit): void {
  const { c } = kit;
  const line = c.group(root);
  tubeAlong(c, line, 0xb08a5e, LINE, 0.025, 24, 5);
  for (let flag = 0; flag < 13; flag++) {
    const part = (flag + 0.5) / 13;
    const x = 8.4 * (part - 0.5);
    const bow = 1 - (x / 4.3) ** 2;
    const cloth = c.cone(
      line,
      FLAGS[flag % FLAGS.length],
      x,
      3.45 - 0.5 * bow - 0.2,
      -2.8 - 1.2 * bow,
      0.2,
      0.4,
    );
    cloth.rotation.x = Math.PI;
    cloth.scale.z = 0.12;
  }
  withoutShadows(kit.merge(line));
}
