// The ember bakery: a cottage with its oven wall, tables and garden.

import { turned } from '../../../../../world/kit/drawn';
import type { DragonPlace } from '../../dragonPlace';
import { fern, gardenTrough, plantClump, roundTree } from '../../scenery/plants';
import { SMOKE } from '../../scenery/plumes';
import {
  bunting,
  floorMat,
  lowWall,
  named,
  type Site,
  storeShed,
  tableCloth,
  valleyShelter,
  workTable,
} from '../../scenery/site';
import { NEAR_VIEWS } from '../../views';

export const place: DragonPlace = {
  views: NEAR_VIEWS,
  work: bakeryWork,
  valley: bakeryValley,
  castle: -24,
  yard: 0xb9a58a,
  rocks: 7.1,
  smoke: [[[-2, 6, -6.8], SMOKE]],
  visitors: ['mole'],
};

function bakeryValley(site: Site): void {
  const { kit, group } = site;
  valleyShelter(site, 'bakery-cottage-roof', [-0.2, -5.6], [7.3, 5.2], 4.1, 1.5, 0xa9674d);
  const back = named(site, 'bakery-cottage-back');
  kit.box(back, 0xc4ad81, -0.2, 2.1, -8.1, 6.9, 4.2, 0.25);
  kit.box(back, 0x6d7566, 1.3, 2.4, -7.94, 1.3, 1.3, 0.08, 0.03);
  for (const x of [0.65, 1.3, 1.95]) kit.box(back, 0xe6d2a3, x, 2.4, -7.85, 0.08, 1.4, 0.08, 0.02);
  kit.box(back, 0xe6d2a3, 1.3, 2.4, -7.85, 1.4, 0.08, 0.08, 0.02);
  kit.box(group, 0xf2dfb5, -2, 2.9, -6.8, 0.8, 5.8, 0.9, 0.08).name = 'bakery-chimney';
  kit.box(group, 0xe8a33d, -2, 5.82, -6.8, 1, 0.2, 1.1, 0.04);
  gardenTrough(site, 'bakery-kitchen-garden', [4.8, -5.6], 2.3, 0xb58cc2);
  const wall = [
    [4.9, -3.5],
    [5.8, -6],
    [5, -9.5],
  ] as const;
  lowWall(site, 'bakery-garden-wall', wall, 0.65, 0xab9b77);
}

function bakeryWork(site: Site): void {
  const { kit, group } = site;
  storeShed(site, 'bakery-firewood-store', -4.8, -9.4, 'wood');
  storeShed(site, 'bakery-flour-store', 4.4, -10.7, 'flour');
  for (let k = 0; k < 4; k++) {
    const z = -8.2 - 0.85 * k;
    kit.box(group, 0xa59476, 3.65, 0.35, z, 0.4, 0.7, 0.83, 0.05);
    plantClump(site, `bakery-herbs-${k}`, [4.4, z], 0, 'herbs', 0.6);
  }

  kit.box(group, 0x9e8971, -0.2, 1.5, -6.02, 5.95, 3, 0.46, 0.025).name = 'bakery-mortar';
  for (let row = 0; row < 5; row++)
    for (let column = 0; column < 6; column++) {
      const [x, y] = [-2.7 + 0.95 * column + 0.25 * (row % 2), 0.3 + 0.6 * row];
      const brick = kit.box(group, row % 2 ? 0xbd8b69 : 0xc79a76, x, y, -6, 0.89, 0.55, 0.45, 0.06);
      brick.name = `bakery-brick-${row}-${column}`;
    }
  kit.box(group, 0xb28769, -3.6, 1.6, -3.8, 0.5, 3.2, 4.7, 0.08);
  kit.box(group, 0x9e7456, -2.8, 3.25, -4, 1.7, 0.18, 4.5, 0.05);
  kit.box(group, 0xa47d59, -2.2, 1.6, -2, 0.16, 3.2, 0.16, 0.04);
  workTable(site, 'bakery-workbench', [-0.5, 1.7], [5.6, 2.4], 1.2);
  tableCloth(site, [-0.5, 2.61], [5.4, 0.58], 1.2, 0xe8a33d);
  workTable(site, 'bakery-serving-counter', [3.4, -0.15], [2.2, 4], 0.79);
  workTable(site, 'bakery-flour-shelf', [-4.3, -0.7], [1.2, 2], 0.65);
  for (const z of [-1.1, -0.3]) kit.cylinder(group, 0xc7ad88, -4.3, 0.98, z, 0.3, 0.3, 0.66);
  bunting(site, [-3.6, 4.05, -2.9], [3.2, 4.05, -2.9], 13);
  // Flour under the dough, and a board behind the stamp that is wanted.
  kit.cylinder(group, 0xf3e6cb, -0.5, 1.2, 1.7, 1.15, 1.15, 0.012).scale.z = 0.72;
  kit.box(group, 0xa47b59, 1.5, 1.68, 0.66, 1.08, 0.98, 0.08, 0.05).rotation.x = -0.12;
  kit.box(group, 0xfff3d2, 1.5, 1.69, 0.7, 0.9, 0.8, 0.08, 0.04).rotation.x = -0.12;
  breadSign(site);
  breadShelves(site);
  milkJug(site);
  roundTree(site, 6, -9, 1.1);
  for (let k = 0; k < 5; k++) floorMat(site, 4.7, -4 - 0.9 * k, 0xb79374);
  fern(site, -5, 2);
}

/** A golden loaf on the gable. */
function breadSign({ kit, group }: Site): void {
  const sign = kit.group(group, -0.2, 4.75, -2.95);
  kit.cylinder(sign, 0xfff1d6, 0, 0, 0, 0.62, 0.62, 0.08).rotation.x = Math.PI / 2;
  kit.sphere(sign, 0xc98436, 0, 0, 0.06, 0.48, 0.28, 0.14);
  for (const x of [-0.22, 0, 0.22])
    kit.sphere(sign, 0xf8dc9c, x, 0.06, 0.16, 0.045, 0.15, 0.05).rotation.z = -0.4;
}

/** The shelves stand between the oven's wall and its post. */
function breadShelves({ kit, group }: Site): void {
  for (const [row, y] of [0.95, 1.75, 2.5].entries()) {
    kit.box(group, 0xd9a869, -2.78, y, -2.5, 1.12, 0.07, 0.8, 0.02);
    for (const k of [0, 1, 2]) {
      const x = -3.12 + 0.34 * k;
      const loaf = row === 1 ? [0.15, 0.15, 0.2] : [0.14, 0.12, 0.32];
      kit.sphere(
        group,
        [0xd99a45, 0xc07f38, 0xe8b765][(row + k) % 3],
        x,
        y + 0.14,
        -2.4,
        loaf[0],
        loaf[1],
        loaf[2],
      );
    }
  }
}

/** A jug of milk stands behind the dough. */
function milkJug({ kit, group }: Site): void {
  const table = kit.group(group, -2.2, 1.2, 0.95);
  const jug = [
    [0.01, 0],
    [0.2, 0.02],
    [0.25, 0.2],
    [0.15, 0.42],
    [0.19, 0.52],
    [0.15, 0.5],
    [0.01, 0.44],
  ] as const;
  turned(kit, table, 0xfdf8ee, jug, 14);
  kit.torus(table, 0x5b9bd0, 0, 0.2, 0, 0.245, 0.025).rotation.x = Math.PI / 2;
  kit.torus(table, 0xfdf8ee, 0.25, 0.3, 0, 0.1, 0.03);
}
