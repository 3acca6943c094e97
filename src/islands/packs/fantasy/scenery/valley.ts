// The lived-in valley behind a dragon game: hills, a row of trees at their foot, and the buildings of those who work
// there.

import { Group } from 'three';
import type { DragonKind } from '../dragonGames';
import { createFantasyKit } from '../kit';
import { bakeryValley } from './bakery';
import { harbourValley } from './harbour';
import { hills } from './land';
import { meadowValley } from './meadow';
import { nurseryValley } from './nursery';
import { branchedTree } from './plants';
import { named, type Site } from './site';
import { smithyValley } from './smithy';
import { springValley } from './spring';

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

const PLACES: Record<DragonKind, (site: Site) => void> = {
  egg: nurseryValley,
  bakery: bakeryValley,
  wings: meadowValley,
  spa: springValley,
  forge: smithyValley,
  ferry: harbourValley,
};

export function buildDragonValley(kind: DragonKind, W: number, H: number): Group {
  const group = new Group();
  group.name = `inhabited-${kind}`;
  const site: Site = { kit: createFantasyKit(false, true), group, kind, W, H };
  hills(site, named(site, 'connected-valley'));
  const ferry = kind === 'ferry';
  for (const [x, z, scale] of FOOT_TREES) {
    // Out of the canal.
    const aside = ferry && Math.abs(x) < 10 ? 13 * Math.sign(x) : x;
    branchedTree(site, aside, z, scale, kind === 'spa' ? 0x4b765e : 0x58794f, ferry ? 0.75 : 0);
  }
  PLACES[kind](site);
  return group;
}
