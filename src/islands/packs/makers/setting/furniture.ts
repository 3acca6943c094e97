// Furniture that several studios have, and its colours.

import type { Object3D } from 'three';
import { mixColours } from '../../../../world/kit/colours';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { makerColor } from '../pieces';

export const WOOD = 0xb98f66;
export const LIGHT_WOOD = 0xd9b98d;
export const CREAM = 0xf6ead0;
export const CORD = 0xd8c39b;
export const CLAY = 0xc98b67;
/** One of the makers' colours, but duller, so that the decoration does not look like the pieces of the work. */
export const colour = (k: number, dull = 0.45) => mixColours(makerColor(k), 0xcbb79b, dull);
const TABLE_TOP = 1.33;
/** Clear colours for the show pieces on top of the shelves. */
export const BRIGHT = 0xfaf0d8;
export const BRASS = 0xe3b04b;
export const DARK = 0x5b4a44;

/** Builds a table, and returns its top to put things on. */
export function table(kit: MeshKit, world: Object3D, x: number, z = -4.6, name = 'studio-table'): Object3D {
  const group = kit.group(world, x, 0, z);
  group.name = name;
  const board = kit.box(group, LIGHT_WOOD, 0, 1.25, 0, 2.3, 0.16, 1.2, 0.05);
  if (name === 'studio-yarn-rack') board.name = 'studio-yarn-shelf';
  for (const side of SIDES) kit.box(group, WOOD, 0.98 * side, 0.58, 0, 0.16, 1.17, 1, 0.04);
  return kit.group(group, 0, TABLE_TOP, 0);
}

/** A cloth that hangs from its own top, a little crooked. */
export function cloth(
  kit: MeshKit,
  world: Object3D,
  fabric: number,
  x: number,
  y: number,
  z: number,
  tilt: number,
): void {
  const hanging = kit.group(world, x, y, z);
  hanging.name = 'studio-hanging-cloth';
  hanging.rotation.z = tilt;
  kit.box(hanging, fabric, 0, -0.62, 0, 0.85, 1.25, 0.06, 0.03);
  for (const y of [-0.35, -0.95]) kit.box(hanging, CREAM, 0, y, 0.025, 0.86, 0.08, 0.03, 0.01);
}
