// The gem forge: an open smithy with its hearth, under a sloping roof.

import { SIDES } from '../../../../../world/kit/shapes';
import type { DragonPlace } from '../../dragonPlace';
import { fern, roundTree } from '../../scenery/plants';
import { SMOKE } from '../../scenery/plumes';
import {
  bunting,
  floorMat,
  lowWall,
  named,
  type Site,
  storeShed,
  tableCloth,
  workTable,
} from '../../scenery/site';
import { NEAR_VIEWS } from '../../views';

export const place: DragonPlace = {
  views: NEAR_VIEWS,
  work: smithyWork,
  valley: smithyValley,
  castle: -24,
  colours: { air: 0xabc1ce, soil: 0x8b9d83, path: 0xa59a88, stones: 0x868d7b },
  beds: 'herbs',
  yard: 0xa8a18e,
  smoke: [[[-3.2, 6.45, -7.1], SMOKE]],
  visitors: ['mole'],
};

const SLOPE = 0.07;

function smithyValley(site: Site): void {
  const { kit } = site;
  const shelter = named(site, 'forge-smithy-shelter');
  for (const x of [-4.2, 4.5])
    for (const z of [-3.1, -8]) {
      const height = 4.65 + Math.tan(SLOPE) * (x - 0.15) - 0.12;
      kit.box(shelter, 0x5c6260, x, height / 2, z, 0.28, height, 0.28, 0.04).name = 'shelter-post';
    }
  const roof = kit.box(shelter, 0x667b78, 0.15, 4.65, -5.55, 9.3, 0.24, 5.5, 0.04);
  roof.name = 'roof-surface';
  roof.rotation.z = SLOPE;
  for (const z of [-3, -8.1])
    kit.box(shelter, 0x655948, 0.15, 4.4, z, 9, 0.35, 0.25, 0.05).rotation.z = SLOPE;
  kit.box(shelter, 0x89857a, -3.2, 3.1, -7.1, 1.3, 6.2, 1.4, 0.08);
  kit.box(shelter, 0xa19a87, -3.2, 6.28, -7.1, 1.6, 0.2, 1.7, 0.05);
  for (const x of [-2.6, -1.8, -1]) {
    kit.line(
      shelter,
      0x535d5c,
      [
        [x, 3.2, -5.7],
        [x, 2.8, -5.6],
        [x + 0.12, 2.7, -5.5],
      ],
      0.05,
    );
    kit.box(shelter, 0x9d8d6a, x, 2.35, -5.55, 0.12, 0.7, 0.1, 0.03);
  }
  const yard = [
    [-5.8, 1],
    [-5.8, -5],
    [-5, -9],
  ] as const;
  lowWall(site, 'forge-yard-boundary', yard, 0.75, 0x7e8778);
}

/** The shields on the wall: their x and their colours. */
const SHIELDS = [
  [0.15, 0xe0654f, 0xfff1d6],
  [1.3, 0x4f8fd0, 0xffd766],
  [2.45, 0x58a866, 0xf6a5b8],
] as const;

function smithyWork(site: Site): void {
  const { kit, group } = site;
  storeShed(site, 'forge-coal-store', -5, -8.6, 'coal');
  storeShed(site, 'forge-firewood-store', 4.8, -10, 'wood');
  for (const s of SIDES) {
    kit.box(group, 0x858d80, 3.8 * s, 0.55, -7.3, 0.8, 1.1, 2);
    kit.sphere(group, 0x909b87, 4.3 * s, 0.45, -11.7, 1.3, 0.5, 1.2);
  }
  kit.box(group, 0x777a72, -0.08, 1.65, -6.02, 6.7, 3.3, 0.66, 0.025).name = 'forge-mortar';
  for (let row = 0; row < 5; row++)
    for (let column = 0; column < 5; column++) {
      const [x, y] = [-2.8 + 1.3 * column + 0.25 * (row % 2), 0.35 + 0.65 * row];
      const colour = (row + column) % 2 ? 0x8e8d85 : 0x9c9990;
      kit.box(group, colour, x, y, -6, 1.22, 0.61, 0.65, 0.08).name = `forge-brick-${row}-${column}`;
    }
  const hearth = 0x687780;
  kit.box(group, hearth, 0, 0.1, 0, 3.2, 0.2, 2.1, 0.05);
  kit.box(group, hearth, 0, 0.95, -0.92, 3.2, 1.5, 0.25, 0.05);
  for (const s of SIDES) kit.box(group, hearth, 1.42 * s, 0.95, 0, 0.36, 1.5, 2.1, 0.05);
  kit.line(
    group,
    0x7d7160,
    [
      [1.55, 0.35, -1.5],
      [1.2, 0.35, -1.5],
      [1.1, 0.35, -0.85],
    ],
    0.15,
  );
  kit.box(group, 0x89949a, 0, 1.8, 0, 3.8, 0.3, 2.5, 0.08).name = 'forge-anvil';
  workTable(site, 'forge-tools', [0, 3.7], [7, 1.2], 0.8);
  tableCloth(site, [0, 3.8], [6.8, 1], 0.8, 0xe0654f);
  for (let k = 0; k < 4; k++) {
    kit.box(group, 0x8b8276, -4.7, 0.25 + 0.12 * k, -1.7 - 0.65 * k, 0.7, 0.5, 0.65, 0.08);
    floorMat(site, 4.2, -5 - 0.9 * k, 0x9d9180);
  }
  bunting(site, [-4.1, 4.05, -2.9], [4.4, 4.6, -2.9], 15);
  // Soot behind the coals, a rug under the bellows, and lanterns on the posts.
  kit.box(group, 0x4b474f, 0, 0.95, -0.78, 2.48, 1.5, 0.05, 0.02);
  kit.box(group, 0xb9604a, 2.55, 0.03, -1.5, 2, 0.05, 1.25, 0.02);
  kit.box(group, 0xe8bd6c, 2.55, 0.035, -1.5, 1.7, 0.055, 0.95, 0.02);
  for (const x of [-4.2, 4.5]) {
    kit.cylinder(group, 0xffd67c, x, 2.9, -2.72, 0.15, 0.15, 0.34);
    for (const y of [2.7, 3.1]) kit.cylinder(group, 0x5c4a3c, x, y, -2.72, 0.2, 0.2, 0.07);
  }
  for (const [x, colour, heart] of SHIELDS) {
    kit.cylinder(group, 0xf3cf6b, x, 2.72, -5.6, 0.46, 0.46, 0.08).rotation.x = Math.PI / 2;
    kit.cylinder(group, colour, x, 2.72, -5.57, 0.37, 0.37, 0.08).rotation.x = Math.PI / 2;
    kit.sphere(group, heart, x, 2.72, -5.52, 0.14, 0.14, 0.06);
  }
  roundTree(site, 7, -11, 0.85);
  fern(site, 5, 1);
}
