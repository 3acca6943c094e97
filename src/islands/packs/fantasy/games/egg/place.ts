// The egg hearth and the nursery behind it.

import { ball } from '../../../../../world/kit/drawn';
import { seededRandom } from '../../../../../world/kit/random';
import { TAU } from '../../../../../world/kit/shapes';
import type { DragonPlace } from '../../dragonPlace';
import { branchedTree, fern, gardenTrough, plantClump, roundTree } from '../../scenery/plants';
import { SMOKE } from '../../scenery/plumes';
import {
  floorMat,
  lowWall,
  named,
  type Site,
  type Spot,
  tableCloth,
  valleyShelter,
  workTable,
} from '../../scenery/site';
import { NEAR_VIEWS } from '../../views';

export const place: DragonPlace = {
  views: NEAR_VIEWS,
  work: nurseryWork,
  valley: nurseryValley,
  castle: -10,
  colours: { blooms: 0xdca0b2 },
  smoke: [[[-3.3, 2.66, -5], { ...SMOKE, rise: 1.6, size: 0.16, drift: 0.4 }]],
  visitors: ['mole'],
};

const WALL: readonly Spot[] = [
  [-4.3, -2.5],
  [-4.1, -4.8],
  [-2.6, -6],
  [1.8, -6.5],
  [4.2, -4.5],
];

function nurseryValley(site: Site): void {
  const { kit, group } = site;
  lowWall(site, 'nursery-hearth-enclosure', WALL, 1.1, 0xae8e6c);
  const stove = named(site, 'nursery-warming-hearth', -3.3, 0, -4.8);
  kit.box(stove, 0x9d765b, 0, 0.85, 0, 1.4, 1.7, 1.1);
  kit.box(stove, 0x513d38, 0, 0.55, 0.57, 0.85, 0.8, 0.04, 0.1);
  for (const x of [-0.25, 0, 0.25]) kit.sphere(stove, 0xdc9256, x, 0.35, 0.61, 0.15, 0.12, 0.08);
  kit.box(stove, 0x9d765b, 0, 2.1, -0.2, 0.65, 1, 0.6, 0.08);

  valleyShelter(site, 'nursery-sleeping-nook', [1.5, -6.2], [3.8, 2.3], 2.05, 0.85, 0x9a755e);
  for (const x of [0.35, 1.35, 2.35]) {
    kit.cylinder(group, 0xb58d5b, x, 0.16, -5.8, 0.42, 0.48, 0.32);
    kit.sphere(group, 0xd6bb83, x, 0.29, -5.8, 0.34, 0.11, 0.3);
  }
  gardenTrough(site, 'nursery-fruit-garden', [4.3, -3.6], 1.5, 0xc77364);
  branchedTree(site, -5.7, -6.8, 1.15, 0x6f8b5e);
}

function nurseryWork(site: Site): void {
  const { kit, group } = site;
  plantClump(site, 'nursery-flower-bed', [3.8, -5.8], 0, 'flowers', 1.3);
  kit.sphere(group, 0x9c9f85, -4.2, 0.45, -7, 1.1, 0.5, 0.8);
  kit.sphere(group, 0xb1ad91, -3.4, 0.3, -7.8, 0.8, 0.32, 0.65);

  kit.cylinder(group, 0x9b8e80, 0, 0.275, -1, 3.35, 3.55, 0.55).name = 'egg-hearth';
  hearthStones(site);
  for (let k = 0; k < 7; k++) {
    const angle = 0.12 * Math.PI + (k * 0.76 * Math.PI) / 6;
    const rise = 0.15 * (k % 2);
    const [x, z] = [4 * Math.cos(angle), -1 - 3.4 * Math.sin(angle)];
    kit.sphere(group, k % 2 ? 0x988f80 : 0xa9a08e, x, 0.7 + rise, z, 0.85, 0.75 + rise, 0.7);
  }
  for (const [x, z] of [
    [-4, -3],
    [3.8, -4],
    [-4.3, 1],
  ])
    fern(site, x, z);
  roundTree(site, -5, -8, 0.9);
  roundTree(site, 6, -10, 1.2);
  workTable(site, 'egg-supply', [0, 3.6], [6, 1.2], 0.8);
  tableCloth(site, [0, 3.7], [5.8, 1], 0.8, 0x5fb0c9);
  for (let k = 0; k < 4; k++) floorMat(site, 4.2, -2 - 1.1 * k);
}

/** A rim of round stones in front, and warm sand around the nest. */
function hearthStones({ kit, group }: Site): void {
  const draw = seededRandom(3);
  for (let k = 0; k < 19; k++) {
    const angle = ((k - 0.5) / 36) * TAU;
    const size = 0.24 + 0.08 * draw();
    const place = [3.4 * Math.cos(angle), 0.5, 3.4 * Math.sin(angle) - 1] as const;
    ball(kit, group, [0xb3a48f, 0xa2957f, 0xbfb09a][k % 3], place, size * 1.25, 0.7 * size, size, {
      far: true,
    });
  }
  for (const [radius, colour] of [
    [2.3, 0xb79a78],
    [1.55, 0xd0a571],
  ])
    kit.cylinder(group, colour, 0, 0.545 + 0.006 * (3 - radius), -1, radius, radius, 0.02).castShadow = false;
}
