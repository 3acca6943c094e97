// The lived-in valley behind a dragon game: hills, a row of trees at their foot, and the buildings of those who work
// there.

import type { Group } from 'three';
import type { DragonGameKind } from '../dragonGames';
import { hills } from './land';
import { newSite } from './newSite';
import { branchedTree } from './plants';
import { named } from './site';

const FOOT_TREES = [
  [-19, -22, 1.6],
  [-15, -25, 1.3],
  [-11, -23, 1.5],
  [10, -25, 1.25],
  [14, -22, 1.65],
  [19, -24, 1.35],
  [-7, -29, 1.1],
  [6, -29, 1.2],
] as const;
/** Beside a canal, a tree that would stand nearer than `from` to the middle stands at `to`. */
const ASHORE = { from: 10, to: 13 };

export function buildDragonValley(kind: DragonGameKind, W: number, H: number): Group {
  const site = newSite(`inhabited-${kind}`, kind, W, H);
  const { group, place, colours } = site;
  hills(site, named(site, 'connected-valley'));
  for (const [x, z, scale] of FOOT_TREES) {
    const ashore = place.canal && Math.abs(x) < ASHORE.from ? ASHORE.to * Math.sign(x) : x;
    branchedTree(site, ashore, z, scale, colours.trees);
  }
  place.valley(site);
  return group;
}
