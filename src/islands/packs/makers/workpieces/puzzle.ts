// A picture puzzle.

import {
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  PUZZLE_PIECE_LAYOUT,
  puzzlePiece,
  type WorkBuilder,
} from '../pieces';

const { cream, wood } = MAKER_PALETTE;

export const puzzle: WorkBuilder = (kit, root) => {
  kit.box(root, wood, 0, 0, -0.2, 2.9, 2.4, 0.3, 0.1);
  kit.box(root, cream, 0, 0, 0, 2.65, 2.15, 0.1, 0.04);
  // One holder for each entry of the layout, in the same order, so a piece's index is also its
  // place among the movers.
  const holders = PUZZLE_PIECE_LAYOUT.map(([x, y], piece) => {
    const holder = kit.group(root, x, y, 0.12);
    holder.name = `hinged-puzzle-piece-${piece}`;
    // Pieces start in quarter turns by index: piece 3 at 270 degrees, piece 4 at 0 again.
    holder.rotation.z = ((piece % 4) * Math.PI) / 2;
    const placed = puzzlePiece(kit, holder, piece, MAKER_COLORS[piece]);
    // The direction mark is hidden in this picture. The piece must contain an object of that name,
    // or this line throws.
    placed.getObjectByName('puzzle-direction')!.visible = false;
    return holder;
  });
  // The face and the pale oval belong to the root and stay still when a piece turns.
  kit.eyes(root, 0.97, 0.87, 0.33, 0.09, 0.035);
  kit.cone(root, CORAL, 1.15, 0.65, 0.34, 0.12, 0.3).rotation.z = -Math.PI / 2;
  kit.sphere(root, cream, -0.25, 0.15, 0.48, 0.52, 0.29, 0.1);
  return holders;
};
