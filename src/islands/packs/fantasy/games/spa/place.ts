// The scale spa: a warm pool with its benches, and the spring that feeds it.

import { CatmullRomCurve3, Vector3 } from 'three';
import { steps } from '../../../../../activities/guests/steps';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { seededRandom } from '../../../../../world/kit/random';
import { indexedGeometry } from '../../../../../world/kit/shapes';
import type { DragonPlace } from '../../dragonPlace';
import { duck } from '../../scenery/animals';
import { branchedTree, fern, gardenTrough, plantClump, roundTree } from '../../scenery/plants';
import { STEAM } from '../../scenery/plumes';
import { lowWall, named, type Site, stalk, tableCloth, valleyShelter, workTable } from '../../scenery/site';
import { spots } from '../../scenery/spots';
import { NEAR_VIEWS } from '../../views';

export const place: DragonPlace = {
  views: NEAR_VIEWS,
  work: springWork,
  valley: springValley,
  castle: -9,
  colours: { soil: 0x89a67e, trees: 0x4b765e, shrubs: 0x557d5d },
  beds: 'ferns',
  rocks: 7.1,
  smoke: [
    [[-1.6, 0.2, -2.4], STEAM],
    [[1.5, 0.2, -2.2], STEAM],
    [[0, 0.2, -2.9], STEAM],
  ],
  visitors: ['mole', 'crab'],
  crabs: () => spots('crab', steps(-5, 5, 0.8), steps(-8, 2, 0.8)),
};

const STREAM = new CatmullRomCurve3([
  new Vector3(4, 0.04, -18),
  new Vector3(2, 0.04, -12),
  new Vector3(-1, 0.04, -8),
  new Vector3(0.3, 0.04, -4.7),
]);

/** A point beside the stream, to its left or right. */
function besideStream(part: number, aside: number): { x: number; z: number } {
  const { x, z } = STREAM.getPoint(part);
  const along = STREAM.getTangent(part);
  const length = Math.hypot(along.x, along.z);
  return { x: x - (along.z / length) * aside, z: z + (along.x / length) * aside };
}

function springValley(site: Site): void {
  const bank = [
    [-5, 2],
    [-5.5, -2],
    [-4.7, -6],
    [-2.8, -8],
    [0.4, -9],
  ] as const;
  lowWall(site, 'spring-garden-bank', bank, 0.75, 0x7c9484);
  stream(site);
  for (const [x, z, scale] of [
    [-4.5, -7, 1.2],
    [5, -5, 1.1],
    [3.7, -11, 1.4],
  ])
    branchedTree(site, x, z, scale, 0x4f806c);
  valleyShelter(site, 'spa-towel-arbour', [4.8, -7.2], [2, 2], 1.9, 0.4, 0x78946f);
  gardenTrough(site, 'spa-scented-herbs', [-4.6, -3.5], 1.8, 0xa793bd);
  plantedBanks(site);
  for (const [x, z, scale] of [
    [-8.2, -5.7, 1.35],
    [-7.1, -10.2, 1.7],
    [8, -8, 1.65],
    [9.2, -13, 1.3],
  ])
    branchedTree(site, x, z, scale, 0x547d61);
  bench(site);
}

function stream({ kit, group }: Site): void {
  const positions: number[] = [];
  const indices: number[] = [];
  for (let i = 0; i <= 32; i++) {
    for (const aside of [0.36, -0.36]) {
      const { x, z } = besideStream(i / 32, aside);
      positions.push(x, 0.04, z);
    }
    if (i < 32) indices.push(2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 1, 2 * i + 3, 2 * i + 2);
  }
  const water = kit.mesh(group, 0x609b9e, indexedGeometry(positions, indices), 0, 0, 0);
  water.name = 'connected-spring-stream';
  water.castShadow = false;
}

function plantedBanks(site: Site): void {
  const { kit } = site;
  const banks = named(site, 'spring-planted-banks');
  for (let k = 0; k < 9; k++) {
    const { x, z } = besideStream(0.12 + 0.075 * k, k % 2 ? 0.65 : -0.65);
    const rise = k % 2 ? 0.06 : 0;
    kit.sphere(banks, k % 3 ? 0x9cae96 : 0x7f9889, x, 0.17 + rise, z, 0.42, 0.2 + rise, 0.32);
    if (k % 2) continue;
    const reed: Point[] = [
      [x, 0, z],
      [x - 0.05, 0.65, z],
      [x + 0.06, 0.85, z],
    ];
    stalk(site, banks, 0x536e50, reed, 0.025);
    kit.sphere(banks, 0x8e704e, x + 0.06, 0.87, z, 0.07, 0.16, 0.07);
  }
}

function bench(site: Site): void {
  const { kit } = site;
  const seat = named(site, 'spring-resting-bench', 7, 0, -4.8);
  for (const side of [-1, 1]) {
    kit.box(seat, 0x8f9985, 0.7 * side, 0.32, 0, 0.35, 0.64, 0.65, 0.05);
    kit.box(seat, 0x8f8765, 0.8 * side, 1, -0.33, 0.12, 0.75, 0.12, 0.03);
  }
  kit.box(seat, 0xb5aa82, 0, 0.72, 0, 2.1, 0.16, 0.8, 0.05);
  kit.box(seat, 0x9b956e, 0, 1.18, -0.33, 2.1, 0.55, 0.12, 0.04);
}

function springWork(site: Site): void {
  const { kit, group } = site;
  plantClump(site, 'spring-reeds', [2.8, -5], 0, 'reeds', 1.3);
  for (let k = 0; k < 4; k++) {
    const rise = 0.15 * (k % 2);
    kit.sphere(group, 0x8fa593, -4.2 + 0.7 * k, 0.45 + rise, -6.9, 0.75, 0.48 + rise, 0.8);
  }
  kit.cylinder(group, 0x7ea7ac, 0, 0.05, -0.5, 2.7, 2.7, 0.1).name = 'spa-pool';
  foam(site);
  duck(site, [-2.05, 0.1, -0.5], 0.75, 0xffd34f);
  for (let k = 0; k < 12; k++) {
    const angle = (k * Math.PI) / 6;
    kit.sphere(group, 0xb7b5a8, 2.8 * Math.cos(angle), 0.25, 2.2 * Math.sin(angle) - 0.5, 0.5, 0.35, 0.4);
  }
  workTable(site, 'spa-care-bench', [0, 3.7], [7, 1.3], 0.8);
  tableCloth(site, [0, 3.82], [6.8, 1.06], 0.8, 0xf08fa8);
  workTable(site, 'spa-used-tools', [0, -3.6], [6, 1.2], 0.8);
  for (let k = 0; k < 4; k++)
    kit.sphere(group, 0x9baba0, -2 + 0.8 * k, 0.45 + 0.2 * k, -5.5, 0.9, 0.5 + 0.2 * k, 0.65);
  kit.box(group, 0x7ea7ac, 0.3, 0.03, -3.5, 0.5, 0.06, 2.7, 0.02);
  for (const [x, z] of [
    [-4, -3],
    [4, -2],
    [-3.8, 1],
    [4, -6],
  ])
    fern(site, x, z);
  roundTree(site, -5, -9, 1.3);
  roundTree(site, 5, -8, 0.95);
}

/** Soap on the water, thickest at the sides. */
function foam({ kit, group }: Site): void {
  const draw = seededRandom(8);
  for (let k = 0; k < 26; k++) {
    const angle = (k % 2 ? 0.15 : 2.3) + 0.75 * draw();
    const reach = 1.75 + 0.5 * draw();
    const size = 0.11 + 0.14 * draw();
    const place = [reach * Math.cos(angle), 0.1 + 0.4 * size, 0.8 * reach * Math.sin(angle) - 0.5] as const;
    ball(kit, group, k % 3 ? 0xfdfbf4 : 0xd9eef2, place, size, size, size, { far: true }).castShadow = false;
  }
}
