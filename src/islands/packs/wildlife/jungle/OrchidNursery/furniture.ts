// The nursery's furniture: a terrace under the pots, the bench, stumps for the tools, and the butterfly's branch.

import type { Object3D } from 'three';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { TAU, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const { cos, sin } = Math;

export const BENCH = { z: 4.15, length: 5.3, depth: 1.15, height: 0.6, top: 0.74 };

const BRANCH: readonly Point[] = [
  [2.7, 0, -2],
  [2.75, 1.1, -1.75],
  [2.45, 2.05, -1.15],
  [2.3, 2.4, -1.6],
];
/** A broad, dark leaf behind the butterfly, so that it stands out from afar. */
const LEAF = { at: [2.5, 2.65, -1.75], colour: 0x32704a, size: 1.7, broader: 1.9, lean: -0.2 } as const;

export function buildFurniture(kit: JungleKit, root: Object3D, mist: Point, basket: Point): void {
  terrace(kit, root);
  kit.bench(root, 0, BENCH.z, BENCH.length, BENCH.depth, BENCH.height);
  const cloth = kit.cloth(root, [0, BENCH.top, BENCH.z], 4.9, 0.95);
  withoutShadows(kit.plank(cloth, 0xf6ecd2, [0, 0.012, 0], [4.56, 0.014, 0.63], 0.006));
  kit.stump(root, mist, 0.36);
  kit.stump(root, basket, 0.62);
  branch(kit, root);
}

/** Light slabs with moss between them, so that the pots stand out from the green. */
function terrace(kit: JungleKit, root: Object3D): void {
  const { c } = kit;
  const terrace = c.group(root, 0, 0, -1.55);
  c.cylinder(terrace, 0x8da364, 0, -0.02, 0, 1, 1, 0.05).scale.set(2.75, 1, 1.75);
  for (let k = 0; k < 17; k++) {
    const [angle, out] = k < 6 ? [(k * TAU) / 6 + 0.3, 0.42] : [(k * TAU) / 11, 0.82];
    const size = 0.5 + 0.06 * sin(5 * k);
    const at: Point = [2.65 * out * cos(angle), 0.005, 1.7 * out * sin(angle)];
    const colour = [0xd9c493, 0xcfb887, 0xe2cf9f][k % 3];
    ball(c, terrace, colour, at, 1.25 * size, 0.035, 0.72 * size, { far: true }).rotation.y =
      0.5 * sin(7 * k);
  }
  ball(c, terrace, 0xe2cf9f, [0, 0.005, 0], 0.55, 0.035, 0.38, { far: true });
  withoutShadows(kit.merge(terrace));
}

function branch(kit: JungleKit, root: Object3D): void {
  const branch = kit.c.group(root);
  kit.branch(branch, BRANCH, 0.075, 0x8b6a48);
  const leaf = kit.leaf(branch, ...LEAF.at, LEAF.colour, LEAF.size);
  leaf.rotation.set(Math.PI / 2, 0, LEAF.lean, 'ZXY');
  leaf.scale.x = LEAF.broader;
  kit.merge(branch);
}
