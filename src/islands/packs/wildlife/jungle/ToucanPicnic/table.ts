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
const FLAG_COUNT = 13;
/** The knife leans on a block of wood. */
export const KNIFE = { at: [-2.55, 1.8, 2.4], lean: -0.95 } as const;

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
  const [x, y, z] = KNIFE.at;
  kit.plank(root, 0xb98450, [x, y + 0.02, z - 0.4], [0.34, 0.34, 0.16], 0.04).rotation.x = KNIFE.lean;
  flags(root, kit);
}

/** A point on the line from lantern (-1) to lantern (1). The line sags, and bends back behind the toucans. */
function onLine(part: number): Point {
  const bow = 1 - part * part;
  return [4.3 * part, 3.45 - 0.5 * bow, -2.8 - 1.2 * bow];
}

function flags(root: Object3D, kit: JungleKit): void {
  const { c } = kit;
  const line = c.group(root);
  tubeAlong(c, line, 0xb08a5e, [-1, -0.5, 0, 0.5, 1].map(onLine), 0.025, 24, 5);
  for (let flag = 0; flag < FLAG_COUNT; flag++) {
    const [x, y, z] = onLine((2 * flag + 1) / FLAG_COUNT - 1);
    const cloth = c.cone(line, FLAGS[flag % FLAGS.length], x, y - 0.2, z, 0.2, 0.4);
    cloth.rotation.x = Math.PI;
    cloth.scale.z = 0.12;
  }
  withoutShadows(kit.merge(line));
}
