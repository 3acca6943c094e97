// A low, broad fir in deep snow.

import { Group } from 'three';
import { type CoastRing, coastMesh } from '../../../../world/kit/coastline';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { harmonicOutline } from '../../../../world/kit/outlines';

/**
 * Stacks three copies of the same two shapes, needles and snow, each tier smaller and turned
 * further. They overlap: the second starts at 0.34, below the first one's top at 0.6, and the bush
 * ends at 0.64 + 0.54 * 0.6, about 0.96.
 */
const TWIGS = harmonicOutline(0.62, [0.055, 8, 0]);
const NEEDLES: readonly CoastRing[] = [
  [0.8, 0],
  [1, 0],
  [1, 0.09],
  [0.3, 0.46],
];
/**
 * The lowest ring lies just inside the needles, so the snow seems to grow out of them.
 */
const SNOW: readonly CoastRing[] = [
  [0.78, 0.19],
  [0.8, 0.25],
  [0.3, 0.54],
  [0.1, 0.6],
];
/** The skirts of twigs: [height, size, turn]. */
const TIERS = [
  [0, 1, 0],
  [0.34, 0.78, 0.4],
  [0.64, 0.54, 0.8],
] as const;

export function snowyBush(c: MeshKit): Group {
  const bush = new Group();
  for (const [height, size, turn] of TIERS) {
    const tier = c.group(bush, 0, height, 0);
    tier.scale.setScalar(size);
    tier.rotation.y = turn;
    coastMesh(c, tier, 0x98bdcd, TWIGS, NEEDLES, true, 32).name = '';
    coastMesh(c, tier, 0xe5f2f4, TWIGS, SNOW, true, 32).name = '';
  }
  return bush;
}
