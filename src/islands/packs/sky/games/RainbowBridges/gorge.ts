// What stands around the bridges: two cliffs with gardens, a rug before them, and clouds far below.

import type { Point } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { farCloud } from '../../stage/air';
import {
  CLIFF,
  flowerPatch,
  lampRail,
  rugBorder,
  type Site,
  skyCounter,
  standModel,
} from '../../stage/furniture';
import { garland, LEAVES, roundTree } from '../../stage/greenery';
import type { Screen } from '../../views';

/** The low camera sees the arrow on the cliff. A tall screen would cut it off where a wide one shows it. */
export const arrowPlace = ({ wide, compact }: Pick<Screen, 'wide' | 'compact'>): Point =>
  compact ? [6.4, 0.87, 0.4] : [wide ? 4 : 2.9, 0.5, 3];

/** x, y, z and size. */
const CLOUDS_BELOW = [
  [-2.6, -5.5, -1.5, 2.6],
  [2.4, -6.5, 0.5, 3],
  [-0.4, -7.5, 3, 2.8],
  [-3.6, -8, 4.5, 2.6],
  [3.4, -4.8, -4, 1.8],
  [-2.9, -3.6, -3.4, 2],
  [0.2, -3.9, -2.6, 2.1],
  [2.9, -3.4, -0.6, 1.9],
  [-1.3, -3.7, 0.5, 2],
  [1, -3.5, 2.4, 1.9],
  [-3.2, -3.3, 2.9, 1.7],
  [-2.4, -2.6, -5.2, 1.5],
  [0.3, -2.9, -4.8, 1.7],
  [2.7, -2.5, -5.4, 1.5],
] as const;
/** The stepping stones from the stairs to the first islet: x and z. */
const PATH = [
  [6.6, 0.5],
  [6.2, -0.4],
  [5.6, -1.2],
  [4.9, -1.8],
] as const;
const WOVEN = [0xf3b5c2, 0xf8d3a8, 0xf5e6a6, 0xbfe0bd, 0xb4d6ea];
const TILES = [0xf9d8c0, 0xf5c5b0, 0xfbe5cd];

export function gorge(site: Site): void {
  const { kit, root } = site;
  for (const [x, y, z, size] of CLOUDS_BELOW) farCloud(site, [x, y, z], [size, 0.7 * size, size], 0xf4f7fa);
  // The cloud that the arrow stands on.
  const [x, y, z] = arrowPlace(site);
  if (!site.compact) farCloud(site, [x, y - 0.48, z], [1.5, 0.75, 1.2], 0xffe3ea);
  for (const side of SIDES) {
    kit.box(root, CLIFF, 6.7 * side, -0.1, -2, 4.9, 1.7, 6, 0.4);
    kit.box(root, 0xd7d9c5, 6.7 * side, 0.79, -2, 4.9, 0.1, 6, 0.15);
    lampRail(site, 6.7 * side, -4.9, 4.6);
    for (let k = 0; k < 4; k++) kit.box(root, 0xe8ddbd, 6.7 * side, 0.81, 1 + 0.8 * k, 2.2, 0.08, 0.7, 0.05);
    kit.box(root, CLIFF, 7.4 * side, -0.05, 3.2, 3.5, 1.6, 4, 0.3);
    flowerPatch(site, 7 * side, -3.8, 0xc8b4df, 0.84);
  }
  const [rug, depth] = site.compact ? [2.3, 1.8] : [5.2, 2.2];
  skyCounter(site, 0, rug, 11, depth, 0.15);
  rugBorder(site, rug, 11.15, depth + 0.15, 0.21, 0x6fc3d3);
  // A rainbow is woven into the rug, which would look bare when all bridges have been used.
  for (const [k, colour] of WOVEN.entries())
    site.far.box(root, colour, 0, 0.215, rug + (k - 0.5) * 0.2, 8.6 - 0.5 * k, 0.02, 0.2).castShadow = false;
  cliffGardens(site);
  standModel(site, 'house', 6.5, -6.8, 1.7, 0.135, 0xbfa7d1);
}

/** A lawn with a path on each side of the gorge, and flowers that hang over the edge. */
function cliffGardens(site: Site): void {
  const { kit, far, root } = site;
  garland(site, [-4.1, 0.05, -6.95], [4.1, 0.05, -6.95], 0.34);
  // Neither tree hides the face of the cloud behind it.
  roundTree(site, -7.2, -1.2, 2.1, LEAVES.blossom, 0.8);
  roundTree(site, 8.5, -1, 2.1, LEAVES.lime, 0.8);
  for (const side of SIDES) {
    kit.box(root, 0x94cf76, 6.95 * side, 0.83, -2, 4.3, 0.08, 5.9, 0.04).castShadow = false;
    garland(site, [4.35 * side, 0.74, 0.9], [4.35 * side, 0.74, -1.2], 0.3);
    for (const [x, z] of PATH) far.cylinder(root, TILES[0], x * side, 0.87, z, 0.4, 0.42, 0.06);
    for (let k = 0; k < 12; k++) {
      const at = [7.4 * side + 1.14 * ((k % 3) - 1), 0.76, 1.72 + 0.98 * Math.floor(k / 3)] as const;
      far.box(root, TILES[((2 * k) % 5) % 3], ...at, 1.09, 0.05, 0.93).castShadow = false;
    }
  }
}
