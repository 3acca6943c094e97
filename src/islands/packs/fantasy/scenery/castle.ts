// The castle on the hill, where the fairy tales of the valley come from.

import { ConeGeometry, CylinderGeometry } from 'three';
import { ball } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import { BANK, valleyHeight } from './land';
import { named, type Site } from './site';

const Z = -43;
const WALL = 0xf2d9bd;
const ROOFS = [0x4f86cf, 0xe0708c, 0x8d6cc4];
/** The towers from the middle outwards: x, z, radius and height. */
const TOWERS = [
  [0, -0.6, 1.15, 5.4],
  [-1.9, 0, 0.75, 3.9],
  [1.9, 0, 0.75, 4.4],
  [-3.3, 0.9, 0.6, 2.7],
  [3.3, 0.9, 0.6, 2.9],
] as const;

/** The bushes at the castle's foot: x and size. */
const HEDGE = [
  [-4, 0.9],
  [-2.7, 0.7],
  [-1.6, 0.55],
  [1.7, 0.6],
  [2.8, 0.8],
  [4, 0.7],
] as const;

export function castle(site: Site): void {
  const { kit, place, W, H } = site;
  const x = W > H ? place.castle : 2.6;
  const ground = place.canal ? BANK : valleyHeight(site, x, Z) - 0.3;
  const whole = named(site, 'fairy-castle', x, ground, Z);
  whole.scale.setScalar(W > H ? 0.85 : 1.05);
  kit.box(whole, WALL, 0, 1.1, 0.7, 6.2, 2.2, 0.9, 0.05);
  for (let k = 0; k < 7; k++) kit.box(whole, WALL, 0.85 * (k - 3), 2.35, 0.9, 0.45, 0.4, 0.5, 0.03);
  kit.cylinder(whole, 0x8a5a3c, 0, 0.75, 1.1, 0.62, 0.62, 0.2).rotation.x = Math.PI / 2;
  kit.box(whole, 0x8a5a3c, 0, 0.3, 1.1, 1.24, 0.9, 0.2, 0.02);
  for (const [bx, size] of HEDGE)
    ball(kit, whole, 0x5f9a55, [bx, 0.35, 1.6], size, 0.8 * size, 0.7, { far: true });
  TOWERS.forEach(([tx, tz, radius, height], i) => {
    kit.mesh(whole, WALL, new CylinderGeometry(radius, 1.08 * radius, height, 12), tx, height / 2, tz);
    const roof = new ConeGeometry(1.35 * radius, 2.3 * radius + 0.5, 12);
    const top = height + 1.15 * radius + 0.25;
    kit.mesh(whole, ROOFS[i && 1 + ((i - 1) >> 1)], roof, tx, top, tz);
    ball(kit, whole, 0xf5c84e, [tx, top + 1.15 * radius + 0.3, tz], 0.14, 0.2, 0.14, { far: true });
    for (const side of i === 0 ? SIDES : [0])
      ball(kit, whole, 0x5b7f9e, [tx + 0.4 * side, height - 0.75, tz + 0.95 * radius], 0.17, 0.3, 0.12);
  });
}
