// What stands on the decks of the cloud city's games.

import { settings } from '../../../../core/settings';
import { SIDES } from '../../../../world/kit/shapes';
import { signX } from '../places';
import { farCloud } from './air';
import { concertStage } from './concert';
import {
  CLIFF,
  CORAL,
  type Furnish,
  flowerPatch,
  lampPost,
  lampRail,
  placeModel,
  rugBorder,
  type Site,
  skyCounter,
  standModel,
} from './furniture';
import { garland, LEAVES, roundTree } from './greenery';
import { scallops } from './sweets';

const { sin, floor } = Math;

export const CITY_PLACES = {
  'g-cloud-weather': site => {
    const { kit, root, wide } = site;
    pergola(site);
    lampRail(site, 3.3, -10, 6);
    skyCounter(site, -1.2, 0, 5.8, 3.5);
    skyCounter(site, 0, 5.1, 11, 2.8);
    scallops(site, -1.2, 1.42, 1.8, 5.7, CORAL);
    scallops(site, 0, 1.42, 6.55, 10.9, CORAL);
    for (const [k, colour] of [0xffe08f, 0xa6dcf2, 0xb5e6c8].entries())
      kit.cylinder(root, colour, (k - 1) * (wide ? 4.5 : 2.7), 1.62, 4.95, 1.05, 1.08, 0.05).castShadow =
        false;
    kit.cylinder(root, 0x9fdbea, -1.2, 1.62, 0, 1.62, 1.66, 0.05).castShadow = false;
    lampPost(site, 3, 2, 1);
    for (const x of [-3.3, 0.9]) lampPost(site, x, 4.2, -3.2);
    kit.box(root, 0x9bb8cb, -1.2, 4.1, -3.3, 4.8, 0.16, 0.5, 0.08);
    kit.box(root, CORAL, -1.2, 4.95, -3.54, 4.54, 1.74, 0.12, 0.3);
    // The board behind the two pictures.
    kit.box(root, 0xfff2d5, -1.2, 4.95, -3.5, 4.3, 1.5, 0.12, 0.3);
    for (let k = 0; k < 5; k++)
      kit.box(root, 0xf4b9aa, 2.4 + 0.8 * (k % 2), 0.18, -3.1 + 1.1 * k, 0.65, 0.06, 0.85, 0.1);
  },

  'g-cloud-balloon': site => {
    const { stage, kit, root } = site;
    // So far aside that it hides no house that waits for post.
    standModel(site, 'house', -7.6, -3.4, 2, 0.3, 0xcc9c86);
    kit.box(root, 0xb7a08b, -7.6, 0.15, -3.4, 3.2, 0.3, 3, 0.15);
    // The board behind the three rings that show how full the balloon is.
    kit.cylinder(root, 0x8aaebd, -3.5, 1.3, 2.55, 0.07, 0.09, 2.6);
    kit.box(root, 0xfff2d5, -3.5, 2.85, 2.55, 2.3, 0.85, 0.1, 0.2);
    lampPost(site, 6.2, 5, -5);
    kit.box(root, 0xddb58d, 5.5, 4.8, -5, 1.5, 0.16, 0.16, 0.05);
    kit.torus(root, 0xe8c890, 5, 4.6, -5, 0.2, 0.06);
    lampRail(site, 0, -10, 11);
    for (let k = 0; k < 9; k++)
      kit.box(root, 0xcfb89a, ((k % 3) - 1) * 1.7, 0.17, -3.3 - 1.15 * floor(k / 3), 1.6, 0.05, 1, 0.04);
    kit.box(root, 0x967f78, 0, 0.2, 0.5, 4, 0.18, 4, 0.05);
    for (let k = 0; k < 7; k++) kit.box(root, 0xcaa88a, -1.8 + 0.6 * k, 0.3, 0.5, 0.5, 0.08, 3.8, 0.03);
    for (const side of SIDES) {
      lampPost(site, 2.3 * side, 2.2, 0.5);
      kit.torus(root, 0xd7b079, 2.3 * side, 2, 0.5, 0.22, 0.07);
    }
    lampPost(site, 3.7, 2.2, 1);
    skyCounter(site, 0, 5.1, 11, 2, 0.1);
    rugBorder(site, 5.1, 11.15, 2.15, 0.16, CORAL);
    kit.cylinder(root, 0xe9e2cf, 3.7, 2.8, 1, 0.04, 0.04, 1.25);
    const bow = placeModel(site, 'bow', 3.7, 3.3, 1, 1.1, 0xe9b889);
    bow.name = 'wind-bow';
    stage.animate(time => {
      if (!settings.reducedMotion) bow.rotation.y = 0.2 * sin(2 * time);
    });
  },

  'g-cloud-bridges': site => {
    const { kit, root, compact } = site;
    for (const [x, y, z, size] of DEPTH) farCloud(site, [x, y, z], [size, 0.7 * size, size], 0xf4f7fa);
    // What the arrow stands on; on a phone held sideways that is the cliff.
    if (!compact) farCloud(site, [signX(site.wide), 0.02, 3], [1.1, 0.75, 0.9], 0xffffff);
    for (const side of SIDES) {
      kit.box(root, CLIFF, 6.7 * side, -0.1, -2, 4.9, 1.7, 6, 0.4);
      kit.box(root, 0xd7d9c5, 6.7 * side, 0.79, -2, 4.9, 0.1, 6, 0.15);
      lampRail(site, 6.7 * side, -4.9, 4.6);
      for (let k = 0; k < 4; k++)
        kit.box(root, 0xe8ddbd, 6.7 * side, 0.81, 1 + 0.8 * k, 2.2, 0.08, 0.7, 0.05);
      kit.box(root, CLIFF, 7.4 * side, -0.05, 3.2, 3.5, 1.6, 4, 0.3);
      flowerPatch(site, 7 * side, -3.8, 0xc8b4df, 0.84);
    }
    const [z, depth] = compact ? [2.3, 1.8] : [5.2, 2.2];
    skyCounter(site, 0, z, 11, depth, 0.15);
    rugBorder(site, z, 11.15, depth + 0.15, 0.21, 0x6fc3d3);
    cliffGardens(site);
    standModel(site, 'house', 6.5, -6.8, 1.7, 0.135, 0xbfa7d1);
  },

  'g-cloud-orchestra': concertStage,
} satisfies Record<string, Furnish>;

/** The stepping stones from the stairs to the first islet: x and z. */
const PATH = [
  [6.6, 0.5],
  [6.2, -0.4],
  [5.6, -1.2],
  [4.9, -1.8],
] as const;

/** Clouds far below the bridges. */
const DEPTH = [
  [-2.6, -5.5, -1.5, 2.6],
  [2.4, -6.5, 0.5, 3],
  [-0.4, -7.5, 3, 2.8],
  [-3.6, -8, 4.5, 2.6],
  [3.4, -4.8, -4, 1.8],
] as const;

/** Lawns with a path on both sides of the gap, and flowers that hang over its edge. */
function cliffGardens(site: Site): void {
  const { kit, far, root } = site;
  garland(site, [-4.1, 0.05, -6.95], [4.1, 0.05, -6.95], 0.34);
  for (const side of SIDES) {
    kit.box(root, 0x94cf76, 6.95 * side, 0.83, -2, 4.3, 0.08, 5.9, 0.04).castShadow = false;
    garland(site, [4.35 * side, 0.74, 0.9], [4.35 * side, 0.74, -1.2], 0.3);
    roundTree(site, 8.5 * side, -1, 2.1, side < 0 ? LEAVES.blossom : LEAVES.lime, 0.8);
    for (const [x, z] of PATH) far.cylinder(root, 0xf9d8c0, x * side, 0.87, z, 0.4, 0.42, 0.06);
    for (let k = 0; k < 12; k++) {
      const at = [7.4 * side + 1.14 * ((k % 3) - 1), 0.76, 1.72 + 0.98 * Math.floor(k / 3)] as const;
      far.box(root, [0xf9d8c0, 0xf5c5b0, 0xfbe5cd][((2 * k) % 5) % 3], ...at, 1.09, 0.05, 0.93).castShadow =
        false;
    }
  }
}

/** A raised bed of flowers under a little roof. */
function pergola(site: Site): void {
  const { kit, root } = site;
  kit.box(root, 0xc4cdb5, -4.7, 0.3, -6.6, 4, 0.6, 5, 0.2);
  for (const z of [-8.8, -4.7]) {
    for (const x of [-6.4, -3]) lampPost(site, x, 3.5, z);
    kit.box(root, 0xd9dcc6, -4.7, 3.4, z, 3.6, 0.16, 0.18, 0.05);
  }
  for (const side of SIDES)
    kit.box(root, 0xc1d8da, -4.7 + 0.87 * side, 3.72, -6.75, 1.87, 0.12, 4.3, 0.04).rotation.z = -0.3 * side;
  kit.box(root, 0xe1e3cf, -4.7, 4.01, -6.75, 0.13, 0.13, 4.4, 0.04);
  for (const side of SIDES)
    garland(site, [-4.7 + 1.75 * side, 3.5, -4.6], [-4.7 + 1.75 * side, 3.5, -8.8], 0.24);
  garland(site, [-6.3, 3.5, -4.55], [-3.1, 3.5, -4.55], 0.24);
  for (const z of [-8, -6]) {
    flowerPatch(site, -5.6, z, 0xe8b6aa, 0.6);
    flowerPatch(site, -3.9, z, 0xd5b7e0, 0.6);
  }
}
