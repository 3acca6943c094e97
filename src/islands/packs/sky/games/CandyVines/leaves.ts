// What grows on a stem: pairs of leaves, and buds or blossoms among them when it has been watered.

import type { CatmullRomCurve3, Object3D } from 'three';
import { ball } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';

const APART = 1.05;
const MOST_PAIRS = 14;
const COLOURS = { stalk: 0x72a777, leaves: [0x8bc78c, 0x6eb278], bud: 0xb5d481, blossom: 0xeaa1c4 };

/** How many pairs of leaves a stem of this length carries. */
export const leafPairs = (length: number): number =>
  Math.min(MOST_PAIRS, Math.max(2, Math.ceil(length / APART)));

/** Every third pair of leaves has buds after the first drink, and blossoms after the second. */
export function vineLeaves(kit: MeshKit, group: Object3D, curve: CatmullRomCurve3, drinks: number): void {
  const pairs = leafPairs(curve.getLength());
  for (let pair = 0; pair < pairs; pair++) {
    const { x, y, z } = curve.getPointAt((pair + 0.65) / (pairs + 1));
    const node = kit.group(group, x, y, z);
    for (const side of SIDES) {
      const stalk = kit.cylinder(node, COLOURS.stalk, 0.18 * side, 0.08, 0.07, 0.026, 0.03, 0.4);
      stalk.rotation.z = -1.1 * side;
      const leaf = ball(kit, node, COLOURS.leaves[pair % 2], [0.4 * side, 0.16, 0.15], 0.32, 0.15, 0.09);
      leaf.rotation.z = 0.35 * side;
      if (drinks === 0 || pair % 3 > 0) continue;
      const berry = drinks === 1 ? COLOURS.bud : COLOURS.blossom;
      ball(kit, node, berry, [0.55 * side, 0.26, 0.17], 0.12, 0.16, 0.1);
    }
  }
}
