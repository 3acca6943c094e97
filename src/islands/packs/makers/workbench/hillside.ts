// A grassy slope that tilts a board towards the child. If the board lay flat, the bench would hide most of it.

import { ExtrudeGeometry, Shape } from 'three';
import { ball, type Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import { MAKER_COLORS } from '../pieces';
import type { WorkBench } from './WorkBench';

const { cos, sin } = Math;

const GRASS = 0x7fa168;
/** How much higher the front edge is for each radian of tilt. */
const FRONT = 0.75;
/** How much grass shows around the board. */
const RIM = 0.22;
/** How far the board has sunk into the grass. */
const SUNK = 0.05;
const BACK = 0.7;
const FLOWERS = 10;
const LEAVES = 0x6a9159;

/** Tilts the work by an angle in radians, and builds the slope under it. */
export function hillside({ kit, hero }: WorkBench, width: number, depth: number, tilt: number): void {
  hero.rotation.x = tilt;
  const hill = kit.group(hero, 0, SUNK, 0);
  // The slope itself must stand upright on the ground.
  hill.rotation.x = -tilt;
  const [y, z] = [sin(tilt), cos(tilt)].map(part => part * (depth / 2 + RIM));
  const front = FRONT * tilt;
  const foot = -y - front;
  const side = new Shape()
    .moveTo(z, -y)
    .lineTo(-z, y)
    .quadraticCurveTo(-z - BACK / 2, y, -z - BACK, foot)
    .lineTo(z + front / 3, foot)
    .closePath();
  const length = width + 2 * RIM;
  const bank = new ExtrudeGeometry(side, {
    depth: length,
    bevelSize: 0.1,
    bevelThickness: 0.1,
    bevelSegments: 3,
  });
  bank.translate(0, 0, -length / 2).rotateY(-Math.PI / 2);
  kit.mesh(hill, GRASS, bank, 0, 0, 0);
  for (let k = 0; k < FLOWERS; k++) {
    const x = SIDES[k % 2] * (width / 2 + 0.5 * RIM + 0.03 * (k % 3));
    const along = (2 * (k + 0.7 * (k % 3))) / FLOWERS - 1;
    const at = (height: number): Point => [x, SUNK + 0.1 + height, (along * depth) / 2];
    ball(kit, hero, LEAVES, at(0), 0.08, 0.05, 0.07).castShadow = false;
    ball(kit, hero, MAKER_COLORS[(2 * k) % MAKER_COLORS.length], at(0.07), 0.045).castShadow = false;
  }
}
