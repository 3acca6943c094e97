// The planks, and the signs beside the gaps. The number and colour of the knots on them tell the size.

import { Group, type Object3D } from 'three';
import { ball } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const WOOD = [0xe9b46c, 0xdfa660, 0xedbd7a];
const PLAQUE = 0xfff1d0;
/** The colour of the knots for each size. */
const KNOTS = [0xeba01e, 0x3f9d93, 0x8a63b8];

const PLANK = { width: 1.62, thick: 0.12 };
export const plankLength = (size: number) => 0.65 + 0.24 * (size - 1);

/** A plank with one more slat for each size. Its origin is the middle of the wood. */
export function makePlank(kit: JungleKit, size: number): Group {
  const plank = new Group();
  const { width, thick } = PLANK;
  const slats = size + 2;
  const deep = plankLength(size) / slats;
  for (let k = 0; k < slats; k++)
    kit.plank(plank, WOOD[k % 3], [0, 0, (k - (slats - 1) / 2) * deep], [width, thick, deep - 0.015]);
  for (const side of SIDES)
    kit.plank(plank, 0xa9744a, [0.62 * side, -thick / 2, 0], [0.12, 0.05, 0.9 * plankLength(size)], 0.02);
  knots(kit, plank, size, 0.11).position.y = thick / 2;
  return kit.merge(plank);
}

/** A row of knots on a pale plaque that lies flat. */
function knots(kit: JungleKit, parent: Object3D, size: number, radius: number): Group {
  const row = kit.c.group(parent);
  const step = 2.5 * radius;
  kit.plank(row, PLAQUE, [0, 0.005, 0], [size * step + radius, 0.04, 3 * radius], 0.02);
  for (let k = 0; k < size; k++)
    ball(kit.c, row, KNOTS[size - 1], [(k - (size - 1) / 2) * step, 0.025, 0], radius, 0.7 * radius, radius);
  return row;
}

/** The signs are large enough for a phone, and stand clear of the bridge's posts. */
const SIGN = { aside: 1.78, height: 0.42, size: 1.75, lean: 1.1, turn: 0.12 };

/** A sign on each side of the gap that takes this size, facing the child. */
export function makeSigns(kit: JungleKit, size: number): Group {
  const signs = new Group();
  for (const side of SIDES) {
    const x = SIGN.aside * side;
    kit.limb(signs, 0x8a6240, [0.85 * side, 0.06, 0], [x, 0.06, 0], 0.055);
    kit.limb(signs, 0x8a6240, [x, 0, -0.05], [x, SIGN.height, -0.05], 0.055);
    const board = kit.c.group(signs, x, SIGN.height, 0.04);
    board.rotation.set(SIGN.lean, 0, SIGN.turn * side);
    board.scale.setScalar(SIGN.size);
    const wide = 0.34 + 0.2 * size;
    kit.plank(board, 0xb98350, [0, -0.03, 0], [wide, 0.06, 0.46], 0.03);
    knots(kit, board, size, 0.115 - 0.01 * size);
  }
  return withoutShadows(kit.merge(signs));
}
