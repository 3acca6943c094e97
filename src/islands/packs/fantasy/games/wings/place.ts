// The wing school: a launching deck, two landing towers, and the club's shed on the meadow.

import { shaded } from '../../../../../world/kit/colours';
import { seededRandom } from '../../../../../world/kit/random';
import { SIDES } from '../../../../../world/kit/shapes';
import type { DragonPlace } from '../../dragonPlace';
import { fern, plantClump, roundTree } from '../../scenery/plants';
import { bunting, garland, lowWall, type Site, valleyShelter } from '../../scenery/site';
import { type DragonView, FAR_VIEWS, isWide } from '../../views';
import { wingLandingPoint } from './flight';

/** Flowers around the landing towers. */
const TOWER_BLOOMS = [
  [5.8, -12.4],
  [0.6, -13.2],
  [1.2, -17.8],
  [3.6, -18.4],
] as const;

const TALL: DragonView = {
  ...FAR_VIEWS.tall,
  there: {
    position: [3.2, 6.8, -3.4],
    target: [3, 2.6, -15],
    again: [1.8, 0, -12.2],
    button: 0.65,
    undoStays: true,
  },
};

/** On wide screens the towers stand farther aside. */
const WIDE_END: DragonView['there'] = {
  position: [4.4, 5.8, -6],
  target: [6.2, 2.6, -15.5],
  again: [2.1, 0, -15.4],
  button: 0.75,
  undoStays: true,
};

export const place: DragonPlace = {
  views: {
    wide: {
      position: [0, 7, 12.5],
      target: [0, 1.2, -5.5],
      fov: 43,
      again: [5.5, 0, 2],
      button: 0.75,
      there: WIDE_END,
    },
    large: { ...FAR_VIEWS.large, again: [3.2, 0, 5], there: { ...WIDE_END, position: [4.7, 5.3, -7.5] } },
    middle: TALL,
    narrow: TALL,
  },
  work: meadowWork,
  valley: meadowValley,
  castle: 2,
  runway: true,
  blooms: SIDES.flatMap(s => TOWER_BLOOMS.map(([x, z]) => [s * x, z] as const)),
  visitors: ['mole'],
};

function meadowValley(site: Site): void {
  const { kit, group, W, H } = site;
  const wide = isWide(W, H);
  const x = wide ? -12 : -7;
  valleyShelter(site, 'wing-club-shed', [x, -8.5], [3.2, 3.2], 2.25, 0.8, 0x80966c);
  kit.box(group, 0xb5a17a, x, 1.05, -9.9, 2.8, 2.1, 0.18);
  for (const s of SIDES) {
    const terrace = [
      [7.5 * s, 2.8],
      [8 * s, -2],
      [9 * s, -5],
    ] as const;
    lowWall(site, `meadow-terrace-${s}`, terrace, 0.45, 0x9ca582);
    const windsock = kit.group(group, (wide ? 10 : 6) * s, 0, -11);
    kit.cylinder(windsock, 0x937a55, 0, 1.5, 0, 0.07, 0.09, 3);
    kit.line(
      windsock,
      0xe1be6a,
      [
        [0, 2.8, 0],
        [0.65, 2.65, 0.1],
        [1, 2.45, 0.15],
      ],
      0.13,
    );
  }
}

/** Petals that the wind has blown over from the trees, where nothing is built. */
function petals({ kit, group }: Site): void {
  const draw = seededRandom(8);
  for (let k = 0; k < 26; k++) {
    const x = 4.1 * (2 * draw() - 1);
    const z = -1.6 + 5 * draw();
    const petal = kit.sphere(group, k % 3 ? 0xe9a6b6 : 0xf6dde0, x, 0.125, z, 0.13, 0.02, 0.08);
    petal.rotation.y = 6 * draw();
    petal.castShadow = false;
  }
}

function meadowWork(site: Site): void {
  const { kit, group, W, H } = site;
  plantClump(site, 'landing-meadow-left', [-5.8, -10], 0, 'flowers', 1.8);
  plantClump(site, 'landing-meadow-right', [5.6, -11.8], 0, 'flowers', 1.5);
  kit.box(group, 0x8d9695, 0, -0.49, 1, 9, 1, 7).name = 'wing-launch-base';
  for (let k = 0; k < 8; k++) {
    const wood = shaded(0xd9bf8f, k % 2 ? 0.86 : 1);
    kit.box(group, wood, 1.1 * (k - 3.5), 0.06, 1, 1, 0.1, 6, 0.03).name = `wing-plank-${k}`;
  }
  petals(site);
  for (const s of SIDES) {
    kit.sphere(group, 0x829778, 7 * s, 0.45, -9, 2, 0.6, 3);
    roundTree(site, 7.5 * s, -17, 1.35);
    for (let k = 0; k < 4; k++) kit.cylinder(group, 0xa88a61, 4.5 * s, 0.6, 3 - 1.5 * k, 0.07, 0.07, 1.2);
    kit.box(group, 0xbd9e70, 4.5 * s, 1.05, 0.75, 0.12, 0.12, 4.7, 0.04);
    const [x, , z] = wingLandingPoint(s > 0 ? 1 : 0, W, H);
    kit.cylinder(group, 0x8d9695, x, 1, z, 2.1, 2.5, 2).name = `wing-landing-${s}`;
    kit.cylinder(group, 0xdac69f, x, 2.05, z, 2, 2, 0.1).name = `wing-landing-top-${s}`;
    garland(site, [x, 1.76, z], 2.19, 18);
    for (const end of SIDES) kit.cylinder(group, 0xa88a61, x + 3.5 * end, 2.4, z - 2.4, 0.08, 0.11, 4.8);
    bunting(site, [x - 3.5, 4.7, z - 2.4], [x + 3.5, 4.7, z - 2.4], 9);
  }
  // On wide screens the third rock lies farther aside, or it would stick in the left tower.
  for (const [x, z] of [
    [-6, -5],
    [6, -10],
    [isWide(W, H) ? -13 : -7, -13],
  ]) {
    kit.sphere(group, 0x8d9991, x, 0.65, z, 1.4, 0.7, 1.1);
    fern(site, x - 0.5, z + 1);
  }
  roundTree(site, 7, -16, 0.8);
}
