// A bathing cove that a waterfall fills.

import { DodecahedronGeometry, SphereGeometry } from 'three';
import { steps } from '../../../../../activities/guests/steps';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import { FAR_MEADOW, type Glade, type JunglePlace, LEFT } from '../../environment/place';
import { fern, flowerPot, mound, placePlant } from '../../environment/plants';
import { bothSides } from '../../environment/viewpoints';
import { ripple, riverRibbon, SHALLOWS, WATER_COLOUR } from '../../environment/water';

const { cos, sin } = Math;
const COVE = { z: -3.1, rx: 3.2, rz: 4.55 };
const FALL = { top: 2.2, foot: 0.1, seconds: 1 / 0.6 };

export const place: JunglePlace = {
  name: 'spa',
  views: { wide: [1.1, 4.7, 11.1], tall: [0.7, 7, 17.8], target: [0, 1.15, -0.7] },
  near: [0.72, 0],
  hazy: true,
  valley: true,
  front: 7.5,
  flowerBeds: true,
  frame: { parrot: { wide: [0.93, 0.42, 0.19], tall: [0.87, 0.27, 0.2] }, butterfly: LEFT },
  butterflies: FAR_MEADOW,
  dragonfly: [-2.4, 1.15, -6.3],
  build: bathingCove,
  visitors: ['crab', 'chameleon'],
  spots(find) {
    find.crabs(bothSides([3.7, 4.2, 4.7, 5.2]), steps(-7, 1.25, 0.75), [0, 0, 1], 0.9);
    find.crabs(steps(-3, 3, 0.75), steps(3.9, 7.5, 0.6), [1, 0, 0], 0.9);
  },
};

function bathingCove(glade: Glade): void {
  const { root, kit, level } = glade;
  const water = (colour: number, y: number, wider: number, high: number) => {
    const pool = kit.c.mesh(root, colour, new SphereGeometry(1, 48, 6), 0, y, COVE.z);
    pool.scale.set(COVE.rx + wider, high, COVE.rz + wider);
    return withoutShadows(pool);
  };
  water(WATER_COLOUR, 0.005, 0, 0.018).name = 'bathing-cove';
  water(SHALLOWS, -0.009, 0.16, 0.02);
  const stream = [
    [0, -5],
    [0.4, -10],
    [-1.3, -18],
    [0.7, -30],
    [2, -55],
    [-3, -110],
  ] as const;
  riverRibbon(kit, root, stream, 1.4);
  for (let k = 0; k < 13; k++) {
    const angle = 0.12 + (k * TAU) / 13;
    const [x, z] = [COVE.rx * cos(angle), COVE.z + COVE.rz * sin(angle)];
    const size = 0.3 + 0.09 * (k % 3);
    const stone = ball(
      kit.c,
      root,
      [0x9a9c88, 0x8a917f, 0xa9a68f][k % 3],
      [x, 0.05, z],
      size,
      0.55 * size,
      0.8 * size,
      { far: true },
    );
    stone.rotation.y = angle;
  }
  for (const side of SIDES) {
    fern(glade, [3.8 * side, -0.02, -2], 1.6, side);
    mound(glade, [3.8 * side, -0.2, -4.5], [1.3, 0.55, 1.1]);
    placePlant(glade, 3.7 * side, -7.5, 1.5, true);
    flowerPot(glade, [3.5 * side, level, 3.7], side < 0 ? 0 : 1, 0.65);
  }
  waterfall(glade);
}

function waterfall({ root, kit, motions, apart }: Glade): void {
  const { c } = kit;
  for (let k = 0; k < 5; k++) {
    const z = -13.8 - 0.15 * (4 - (k - 2) ** 2);
    const height = 1.75 - 0.0625 * (k - 2) ** 2;
    const colour = k % 2 ? 0x7d8771 : 0x8b947c;
    const boulder = c.mesh(root, colour, new DodecahedronGeometry(1, 1), 1.1 * (k - 2), 0.6, z);
    boulder.scale.set(1.1, height, 0.9);
    boulder.rotation.y = 1.3 * k;
  }
  for (let k = 0; k < 6; k++) {
    const x = 0.26 * (k - 2.5);
    const lip = 2.1 + 0.07 * sin(4 * k);
    const way: Point[] = [
      [0.8 * x, lip, -14],
      [0.9 * x, lip, -13.2],
      [x, lip - 0.35, -12.9],
      [1.1 * x, 0, -12.85],
    ];
    withoutShadows(tubeAlong(c, root, k % 2 ? 0x8fd0d3 : 0xb5e2e0, way, 0.17, 10, 7));
  }
  const drops = Array.from({ length: 14 }, (_, k) => {
    const colour = k % 2 ? 0x77c3cb : 0xc3e5dd;
    return withoutShadows(ball(c, root, colour, [0.3 * ((k % 5) - 2), 0, -12.72], 0.045, 0.14, 0.045));
  });
  apart.push(...drops);
  for (let k = 0; k < 6; k++)
    ripple(kit, root, [0.24 * (k - 2.5), 0.04, -12.35], k % 2 ? 0.47 : 0.35).name = 'waterfall-ripple';
  motions.push(age => {
    drops.forEach((drop, k) => {
      const way = (age / FALL.seconds + k / drops.length) % 1;
      drop.position.y = FALL.foot + (FALL.top - FALL.foot) * (1 - way);
    });
  });
}
