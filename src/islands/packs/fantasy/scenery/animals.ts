// Small animals that live beside the play. `dragonAmbientLife` moves them.

import { ball, type Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import { FANTASY_COLORS } from '../kit';
import { landHeight } from './land';
import { named, type Site } from './site';

export function duck(site: Site, [x, y, z]: Point, size: number, colour: number): void {
  const { kit } = site;
  const duck = named(site, 'paddling-duck', x, y, z);
  duck.scale.setScalar(size);
  duck.rotation.y = -0.5;
  ball(kit, duck, colour, [0, 0.16, 0], 0.42, 0.24, 0.28);
  ball(kit, duck, colour, [-0.4, 0.28, 0], 0.14, 0.1, 0.12);
  ball(kit, duck, colour, [0.3, 0.52, 0], 0.2);
  ball(kit, duck, 0xe8924a, [0.52, 0.48, 0], 0.13, 0.045, 0.09);
  for (const s of SIDES) ball(kit, duck, 0x3e505b, [0.4, 0.58, 0.14 * s], 0.035);
}

/** Where the hatchlings stand: on the path in a tall picture, beside the play in a wide one. */
const ROW = {
  tall: [
    [0.5, 6.8],
    [0, 7.7],
    [-0.5, 8.6],
  ],
  wide: [
    [5.2, -0.5],
    [5.95, -0.35],
    [6.65, -0.6],
  ],
} as const;

/** Three little dragons in a row. */
export function hatchlings(site: Site): void {
  ROW[site.W > site.H ? 'wide' : 'tall'].forEach(([x, z], i) => {
    const aside = site.place.canal ? 1.7 : 0;
    hatchling(site, [x + aside, landHeight(site), z], FANTASY_COLORS[(i + 1) % 3]);
  });
}

function hatchling(site: Site, [x, y, z]: Point, colour: number): void {
  const { kit } = site;
  const little = named(site, 'hatchling', x, y, z);
  const part = (colour: number, at: Point, rx: number, ry = rx, rz = rx) =>
    ball(kit, little, colour, at, rx, ry, rz, { far: true });
  little.scale.setScalar(0.85);
  little.rotation.y = -0.06 * x;
  part(colour, [0, 0.3, 0], 0.27, 0.3, 0.24);
  part(0xf7dba8, [0, 0.28, 0.12], 0.18, 0.21, 0.14);
  part(colour, [0, 0.74, 0.05], 0.3, 0.27, 0.27);
  part(colour, [0, 0.66, 0.28], 0.17, 0.1, 0.12);
  part(colour, [0.1, 0.14, -0.32], 0.09, 0.08, 0.26);
  for (const s of SIDES) {
    part(0x33434d, [0.13 * s, 0.8, 0.27], 0.055, 0.07, 0.04);
    part(0xffffff, [0.13 * s - 0.02, 0.83, 0.305], 0.02);
    kit.cone(little, 0xf6d29d, 0.15 * s, 1.04, 0, 0.06, 0.18).rotation.z = -0.25 * s;
    part(colour, [0.15 * s, 0.05, 0.1], 0.11, 0.06, 0.15);
    part(0xf5c84e, [0.33 * s, 0.42, -0.12], 0.16, 0.1, 0.03).rotation.z = 0.7 * s;
  }
}
