// A castle of building blocks.

import { castleBlock, castleRoof, MAKER_COLORS, MAKER_PALETTE, type WorkBuilder } from '../pieces';

const { wood } = MAKER_PALETTE;

export const blocks: WorkBuilder = (kit, root) => {
  kit.box(root, 0xa2c88a, 0, -1.1, 0, 3.3, 0.22, 1.55, 0.08);
  return [2, 3, 2].map((count, tower) => {
    const x = 0.84 * (tower - 1);
    for (let row = 0; row < count; row++) {
      const block = castleBlock(kit, root, MAKER_COLORS[(tower + row) % 3]);
      block.name = `castle-block-${tower}-${row}`;
      block.position.set(x, -0.7 + 0.57 * row, 0);
    }
    const top = -0.395 + 0.57 * count;
    const roof = castleRoof(kit, root);
    roof.name = `castle-roof-${tower}`;
    roof.position.set(x, top - 0.3, 0);
    kit.cylinder(root, wood, x, top + 0.25, 0, 0.02, 0.025, 0.5);
    const flag = kit.group(root, x, top + 0.38);
    flag.name = `castle-flag-${tower}`;
    kit.box(flag, MAKER_COLORS[tower], 0.19, 0, 0, 0.38, 0.22, 0.03, 0.01);
    flag.scale.x = 0.04;
    return flag;
  });
};
