// A broad river between planted banks, with a jetty and a shelter upstream.

import { CircleGeometry } from 'three';
import { steps } from '../../../../../activities/guests/steps';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { lily } from '../../environment/lily';
import { type Glade, type JunglePlace, RIGHT } from '../../environment/place';
import { fern, flowerPot, mound, placePlant } from '../../environment/plants';
import { ripple, riverRibbon } from '../../environment/water';
import { leapingFish, lilyPadFrog } from './swimmers';

const { abs, PI, sin } = Math;
const WOOD = 0x806246;

export const place: JunglePlace = {
  name: 'ferry',
  views: { wide: [0, 7.6, 15], tall: [0, 10, 22], target: [0, 0.2, -2.3] },
  near: [0.55, 0.7],
  hazy: true,
  valley: true,
  river: true,
  frame: {
    parrot: { wide: [0.075, 0.4, 0.19], tall: [0.12, 0.25, 0.2] },
    slothBranch: { tall: [0.86, 0.2, 0.2] },
    butterfly: RIGHT,
  },
  butterflies: [
    [4.9, 5.2],
    [-4.9, 3.4],
  ],
  dragonfly: [2.6, 0.9, -6.5],
  build: riverBanks,
  life: (kit, parent) => [lilyPadFrog(kit, parent), leapingFish(kit, parent)],
  visitors: ['crab', 'sloth', 'chameleon'],
  spots(find) {
    for (const x of [5.8, 8.2]) for (const z of [-14, -12]) find.column(x, z, 0.9, 1.8, 0.1, 1.1);
    const rail = [6.4, 7, 7.6].map((x): Point => [x, 2.39, -12]);
    find.add('sloth', rail, [1, 0, 0], 0.9);
    for (const side of SIDES) {
      const shore = [4.3, 4.9, 5.5, 6.1].map(x => side * x);
      find.crabs(shore, steps(-11, 10, 1), [0, 0, side], 0.9);
    }
  },
};

function riverBanks(glade: Glade): void {
  const { root, kit } = glade;
  const river = [
    [0, 110],
    [0, 45],
    [0, 12],
    [0, 2],
    [0, -7],
    [1, -16],
    [-1, -30],
    [0, -55],
    [3, -110],
  ] as const;
  riverRibbon(kit, root, river, 4.2);
  for (const side of SIDES) {
    for (let s = 0; s < 9; s++) {
      const at: Point = [side * (4.8 + 0.25 * sin(s)), -0.1, 7 - 3.3 * s];
      mound(glade, at, [1.5, 0.2, 1.9], s % 2 ? 0x67894b : 0x769455);
      if (s % 2 === 0) fern(glade, [at[0] + 2 * side, -0.02, at[2]], 1.1, s + side);
    }
    for (let k = 0; k < 8; k++)
      placePlant(glade, side * (4.85 + 0.5 * (k % 2)), -9 - 2.1 * k, 0.7 + 0.25 * (k % 3), k % 2 === 0);
  }
  for (const [x, z, radius] of [
    [-1.9, 7.7, 0.52],
    [1.6, 10, 0.7],
    [-0.75, 13, 0.95],
  ])
    for (const wider of [0, 0.17]) {
      const ring = ripple(kit, root, [x, 0.03, z], radius + wider);
      ring.scale.y = 0.38;
    }
  for (let k = 0; k < 8; k++) lilyPad(glade, k);
  waterLilies(glade);
  current(glade);
  jetty(glade);
  shelter(glade);
}

function lilyPad({ root, kit }: Glade, k: number): void {
  const side = k % 2 ? 1 : -1;
  const [x, z] = [side * (3.6 - 0.12 * (k % 3)), 5 - 2.2 * k];
  const radius = 0.22 + 0.07 * (k % 3);
  kit.c.cylinder(root, k % 2 ? 0x5d9a55 : 0x6fa75a, x, 0.035, z, radius, radius, 0.03);
  if (k !== 2 && k !== 5) return;
  // The frog sits on the sixth pad, so the bud stands beside it.
  const [budX, budZ] = k === 5 ? [x + 0.7 * radius, z - 0.5 * radius] : [x, z];
  ball(kit.c, root, 0xe493ab, [budX, 0.12, budZ], 0.07, 0.1, 0.07);
  for (const lean of SIDES)
    ball(kit.c, root, 0xf0b3c2, [budX + 0.05 * lean, 0.1, budZ], 0.05, 0.08, 0.06).rotation.z = -0.5 * lean;
}

/** Lilies near the child, where the river would be empty: [x, z, radius]. The ducks swim between z 9 and 10.2. */
const LILIES = [
  [-2.5, 6.6, 0.5],
  [-1.75, 7.35, 0.36],
  [2.75, 7.1, 0.55],
  [2.2, 8.2, 0.4],
  [-2.1, 11.3, 0.6],
  [1.1, 11.8, 0.5],
  [-0.7, 8.1, 0.34],
] as const;

function waterLilies({ root, kit }: Glade): void {
  const lilies = kit.c.group(root);
  LILIES.forEach(([x, z, radius], k) => {
    lily(kit, lilies, [x, 0.04, z], radius, k);
  });
}

/** Glints that drift down the river. The pattern repeats with each stretch: after one they jump back, unseen. */
const CURRENT = { every: 7, stretches: 4, near: 16, perSecond: 0.45 };

function current({ root, kit, motions, apart }: Glade): void {
  const glints = kit.c.group(root);
  apart.push(glints);
  for (let stretch = 0; stretch < CURRENT.stretches; stretch++)
    for (let k = 0; k < 6; k++) {
      const [x, z] = [3.2 * sin(2.3 * k + 0.4), CURRENT.near - CURRENT.every * (stretch + k / 6)];
      const glint = new CircleGeometry(1, 12).rotateX(-PI / 2).scale(0.34 + 0.14 * sin(5 * k), 1, 0.045);
      withoutShadows(kit.c.mesh(glints, 0x45a9b3, glint, x, 0.024, z));
    }
  kit.merge(glints);
  motions.push(age => {
    glints.position.z = -((CURRENT.perSecond * age) % CURRENT.every);
  });
}

function jetty({ root, kit }: Glade): void {
  const { c } = kit;
  for (let k = 0; k < 10; k++) {
    const x = 2.53 + 0.4289 * k;
    kit.plank(root, k % 2 ? 0xa17d52 : 0xb18c5d, [x, 0.44, -11], [0.4, 0.2, 1.25], 0.04);
  }
  for (const x of [2.5, 4.4, 6.3])
    for (const z of [-11.5, -10.5]) c.cylinder(root, 0x6f5339, x, 0.2, z, 0.08, 0.1, 0.85);
}

function shelter(glade: Glade): void {
  const { root, kit, level } = glade;
  for (const x of [5.8, 8.2])
    for (const z of [-14, -12]) kit.limb(root, WOOD, [x, level, z], [x, 2.5, z], 0.1);
  for (let slat = 0; slat < 7; slat++) {
    const away = slat - 3;
    const height = 2.65 - 0.12 * abs(away);
    const board = kit.plank(
      root,
      slat % 2 ? 0x8e9a55 : 0x7e8d4d,
      [7 + 0.46 * away, height, -13],
      [0.48, 0.16, 2.7],
      0.05,
    );
    board.rotation.z = -0.26 * Math.sign(away);
  }
  kit.limb(root, WOOD, [5.8, 2.35, -12], [8.2, 2.35, -12], 0.07);
  [6.1, 6.75, 7.4].forEach((x, index) => {
    flowerPot(glade, [x, level, -12.6], index, 0.8);
  });
}
