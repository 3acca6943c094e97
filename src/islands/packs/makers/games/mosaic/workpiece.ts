// An easel with a panel for nine tiles, as far as it is laid, grouted and hung up.

import type { Object3D } from 'three';
import { ease } from '../../../../../world/kit/easing';
import { SIDES } from '../../../../../world/kit/shapes';
import { MAKER_PALETTE, makerPiece, namedGroup, sittingBird, type WorkBuilder } from '../../pieces';

const { darkWood, linen, gold } = MAKER_PALETTE;

const GROUT = 0xfff8e6;
/** How much higher the finished panel hangs. */
const LIFT = 0.55;
/** The middle and the length of the ropes before they lift the panel. */
const ROPE = { y: 1.57, length: 0.7 };

/** The place of a cell on the panel. Cells count row by row from the top left. */
export const cellPlace = (cell: number): [x: number, y: number] => [
  0.76 * ((cell % 3) - 1),
  0.76 * (1 - Math.floor(cell / 3)),
];

/** Pulls the panel up on its ropes; `progress` goes from 0 to 1. */
export function hoistMosaic([panel, ...ropes]: Object3D[], progress: number): void {
  const lift = LIFT * ease(progress);
  panel.position.y = lift;
  for (const rope of ropes.slice(0, 2)) {
    rope.position.y = ROPE.y + lift / 2;
    rope.scale.y = (ROPE.length - lift) / ROPE.length;
  }
}

export const workpiece: WorkBuilder = (kit, root, state) => {
  for (const side of SIDES) {
    kit.box(root, darkWood, 1.45 * side, 0.15, -0.25, 0.14, 3.6, 0.16, 0.04);
    kit.box(root, darkWood, 1.45 * side, -1.62, -0.1, 0.2, 0.12, 1, 0.04);
  }
  kit.box(root, darkWood, 0, 1.92, -0.25, 3.2, 0.13, 0.18, 0.04);
  kit.box(root, darkWood, 0, -1.4, -0.05, 3, 0.12, 0.5, 0.04);
  if (state) sittingBird(kit, root, [-0.6, 2.19, -0.2], 0.85, 0.35);
  const panel = namedGroup(kit, root, 'mosaic-panel');
  kit.box(panel, darkWood, 0, 0, 0, 2.7, 2.7, 0.27, 0.06);
  kit.box(panel, linen, 0, 0, 0.17, 2.4, 2.4, 0.1, 0.03);
  if (state && state.phase > 0) {
    // The grout hangs from its top edge, so that it can grow downwards behind the pad.
    const grout = kit.group(panel, 0, 1.17, 0.27);
    grout.name = 'mosaic-grout';
    kit.box(grout, GROUT, 0, -1.17, 0, 2.34, 2.34, 0.16, 0.03);
  }
  (state?.cells ?? Array.from({ length: 9 }, (_, cell) => cell)).forEach((colour, cell) => {
    if (colour < 0) return;
    const tile = makerPiece(kit, panel, 'tile', colour);
    tile.name = `mosaic-tile-${cell}`;
    tile.scale.setScalar(0.85);
    tile.position.set(...cellPlace(cell), 0.3);
  });
  const ropes = SIDES.map(side => {
    kit.torus(root, gold, 1.05 * side, 1.92, 0.03, 0.09, 0.025);
    return kit.cylinder(root, linen, 1.05 * side, ROPE.y, 0.03, 0.023, 0.023, ROPE.length);
  });
  const pad = kit.group(root, 1.35, -1.29, 0.5);
  pad.name = 'mosaic-polishing-pad';
  pad.visible = false;
  kit.box(pad, 0xe3c57d, 0, 0, 0.06, 0.62, 0.4, 0.16, 0.06);
  kit.box(pad, linen, 0, 0, -0.06, 0.68, 0.46, 0.1, 0.04);
  const movers = [panel, ...ropes, pad];
  if (state?.done) hoistMosaic(movers, 1);
  return movers;
};
