// A castle of building blocks, in the colours that the child has chosen. Its flags are furled until it is done.

import type { Object3D } from 'three';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { castleBlock, castleRoof, MAKER_COLORS, MAKER_PALETTE, type WorkBuilder } from '../../pieces';
import { CASTLE_HEIGHTS } from './round';

const { wood } = MAKER_PALETTE;

const BLOCK = 0.57;
/** The part of its length that a furled flag shows. */
export const FURLED = 0.04;

export const towerX = (tower: number): number => 0.84 * (tower - 1);
/** The height of a block's middle; `below` counts the blocks under it. */
export const blockY = (below: number): number => BLOCK * below - 0.7;
/** The height of a roof's middle on a tower of so many blocks. */
export const roofY = (blocks: number): number => BLOCK * blocks - 0.695;

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.box(root, 0xa2c88a, 0, -1.1, 0, 3.3, 0.22, 1.55, 0.08);
  const flags: Object3D[] = [];
  (state?.cells ?? CASTLE_HEIGHTS).forEach((count, tower) => {
    for (let level = 0; level < count; level++) {
      const colour = state?.blockColors?.[tower][level] ?? (tower + level) % 3;
      const block = castleBlock(kit, root, MAKER_COLORS[colour]);
      block.name = `castle-block-${tower}-${level}`;
      block.position.set(towerX(tower), blockY(level), 0);
    }
    const isCovered = !state || (state.phase > 0 && state.aux[tower] > 0);
    if (isCovered) flags.push(roof(kit, root, tower, roofY(count), state?.done));
  });
  return flags;
};

/** Builds a roof with a flag on top, and returns the flag. */
function roof(kit: MeshKit, root: Object3D, tower: number, y: number, unfurled = false): Object3D {
  const x = towerX(tower);
  const cone = castleRoof(kit, root);
  cone.name = `castle-roof-${tower}`;
  cone.position.set(x, y, 0);
  kit.cylinder(root, wood, x, y + 0.55, 0, 0.02, 0.025, 0.5);
  const flag = kit.group(root, x, y + 0.68);
  flag.name = `castle-flag-${tower}`;
  kit.box(flag, MAKER_COLORS[tower], 0.19, 0, 0, 0.38, 0.22, 0.03, 0.01);
  flag.scale.x = unfurled ? 1 : FURLED;
  return flag;
}
