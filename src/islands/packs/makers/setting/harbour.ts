// The canal that the harbour's works stand in or float on, with meadows on both sides.

import type { Object3D } from 'three';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { harbourCanal } from '../backdrops/harbour';
import type { MakerKind } from '../rules';
import { hills } from './outdoors';

const { cos, sin } = Math;

/** The grass beside the quays. */
export const BANK_Y = 0.8;
const WATER = 0x438d9f;
/** The canal's water, and that of the upper basin, to which the lock lifts its boat. */
const WATERLINE = { canal: -0.03, lock: 0.339 };

export function harbour(kit: MeshKit, world: Object3D, kind: MakerKind): void {
  harbourCanal(kit, world, kind === 'lock' ? WATERLINE.lock : WATERLINE.canal);
  if (kind === 'lock') kit.box(world, WATER, 0, WATERLINE.lock - 0.05, -28, 5.5, 0.1, 47.6, 0.02);
  if (kind === 'lighthouse') kit.cylinder(world, 0xa9a494, 0, 0.15, -2, 1.5, 2, 0.7);
  hills(kit, world, [-28, 28]);
  for (const side of SIDES) meadow(kit, world, side);
  for (const [x, z, size] of LILIES) lily(kit, world, x, z, size);
}

/** Not one flat green: wide soft patches, each a little lighter or darker. */
function meadow(kit: MeshKit, world: Object3D, side: number): void {
  kit.box(world, 0x98b381, 34 * side, 0.1, -24, 40, 1.3, 90, 0.1).castShadow = false;
  for (let k = 0; k < 9; k++) {
    const shade = [0x9db886, 0x8da876, 0xa5be8a][k % 3];
    const [x, z] = [side * (6.8 + ((5 * k) % 7)), 1.5 - 4.2 * k];
    const patch = kit.cylinder(world, shade, x, BANK_Y, z, 1, 1.05, 0.03);
    patch.scale.set(1.2 + 0.35 * (k % 3), 1, 1.5 + 0.3 * ((k + 1) % 3));
    patch.castShadow = false;
  }
}

/** In front of the landing stage, where a tall screen shows much water. */
const LILIES = [
  [-1.7, 6.5, 0.42],
  [-1, 7.1, 0.3],
  [-0.1, 6.3, 0.26],
  [-2.2, 7.6, 0.34],
] as const;

function lily(kit: MeshKit, world: Object3D, x: number, z: number, size: number): void {
  const leaf = kit.cylinder(world, size > 0.32 ? 0x6f9f78 : 0x7dab7e, x, -0.015, z, size, size, 0.03);
  leaf.rotation.y = 7 * x;
  if (size < 0.32) return;
  for (let k = 0; k < 5; k++) {
    const angle = (k * TAU) / 5;
    ball(kit, world, 0xf0c3cf, [x + 0.1 * cos(angle), 0.08, z + 0.1 * sin(angle)], 0.09, 0.07, 0.09);
  }
  ball(kit, world, 0xf3dc9a, [x, 0.13, z], 0.06);
}
