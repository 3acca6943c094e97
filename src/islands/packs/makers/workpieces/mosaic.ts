// A mosaic of tiles.

import { SIDES } from '../../../../world/kit/shapes';
import { MAKER_PALETTE, makerPiece, type WorkBuilder } from '../pieces';

const { darkWood, linen, gold } = MAKER_PALETTE;

export const mosaic: WorkBuilder = (kit, root) => {
  for (const side of SIDES) {
    kit.box(root, darkWood, 1.45 * side, 0.15, -0.25, 0.14, 3.6, 0.16, 0.04);
    kit.box(root, darkWood, 1.45 * side, -1.62, -0.1, 0.2, 0.12, 1, 0.04);
  }
  kit.box(root, darkWood, 0, 1.92, -0.25, 3.2, 0.13, 0.18, 0.04);
  kit.box(root, darkWood, 0, -1.4, -0.05, 3, 0.12, 0.5, 0.04);
  const panel = kit.group(root);
  panel.name = 'mosaic-panel';
  kit.box(panel, darkWood, 0, 0, 0, 2.7, 2.7, 0.27, 0.06);
  kit.box(panel, linen, 0, 0, 0.17, 2.4, 2.4, 0.1, 0.03);
  // Cells count from the top left, row by row. Cell 5 is in column 2 and row 1, so it lies at
  // (0.76, 0).
  for (let cell = 0; cell < 9; cell++) {
    const tile = makerPiece(kit, panel, 'tile', cell);
    tile.name = `mosaic-tile-${cell}`;
    tile.scale.setScalar(0.85);
    tile.position.set(((cell % 3) - 1) * 0.76, (1 - Math.floor(cell / 3)) * 0.76, 0.3);
  }
  // The ropes reach down to y 1.22, which is 0.13 below the panel's top edge, so no gap shows.
  // They belong to the root and must be moved along with the panel.
  const ropes = SIDES.map(side => {
    kit.torus(root, gold, 1.05 * side, 1.92, 0.03, 0.09, 0.025);
    return kit.cylinder(root, linen, 1.05 * side, 1.57, 0.03, 0.023, 0.023, 0.7);
  });
  // The panel is at 0 and the ropes follow. The empty group at the end only fills a place in the
  // order.
  return [panel, ...ropes, kit.group(root)];
};
