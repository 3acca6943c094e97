// A printing press with its sheet.

import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_COLORS, MAKER_PALETTE, printMotif, type WorkBuilder } from '../pieces';
import { fitPrintingShaft } from '../poses';

const { wood, darkWood, linen, gold } = MAKER_PALETTE;

export const print: WorkBuilder = (kit, root) => {
  kit.box(root, darkWood, 0, -0.85, 0, 2.7, 0.16, 1.7, 0.05);
  kit.box(root, wood, 0, -0.8, 1.2, 2.4, 0.1, 2.3, 0.04).name = 'printing-output-floor';
  for (const side of SIDES) {
    kit.box(root, gold, 1.1 * side, -0.425, 1.12, 0.06, 0.06, 2.4, 0.02).name = 'printing-paper-rail';
    kit.box(root, darkWood, 1.1 * side, -0.62, 2.2, 0.1, 0.34, 0.1, 0.03).name = 'printing-paper-rail-post';
    kit.box(root, BLUE, 1.15 * side, 0.15, -0.42, 0.2, 1.9, 0.26, 0.06);
    kit.box(root, gold, 0.95 * side, -0.69, 0, 0.08, 0.16, 1.6, 0.02).name = 'printing-bed-rail';
    kit.box(root, darkWood, 1.14 * side, -0.505, 2.1, 0.16, 0.1, 0.2, 0.03).name = 'printing-roller-rest';
  }
  kit.box(root, BLUE, 0, 1.04, -0.42, 2.6, 0.24, 0.32, 0.08).name = 'printing-top-beam';

  const bed = kit.group(root);
  bed.name = 'printing-sliding-bed';
  kit.box(bed, 0x616d69, 0, -0.55, -0.1, 2.12, 0.12, 1.35, 0.04);
  for (let slot = 0; slot < 3; slot++) {
    // Slots 0, 1 and 2 lie at x -0.61, 0 and 0.61. The ink on the paper uses the same spacing, so
    // changing one means changing the other.
    const block = kit.group(bed, 0.61 * (slot - 1), -0.45, -0.1);
    kit.box(block, darkWood, 0, -0.02, 0, 0.56, 0.1, 0.65, 0.03);
    const relief = printMotif(kit, block, slot, MAKER_COLORS[slot]);
    relief.name = `printing-relief-${slot}`;
    relief.position.y = 0.04;
    // The motif is built upright, facing +z. The turn lays it face up on the block, and its scaled
    // z then becomes the height of the relief.
    relief.rotation.x = -Math.PI / 2;
    relief.scale.z = 0.2;
  }

  // The bar and its two knobs share this group, whose origin lies on the bar's axis, so the handle
  // can turn about x in place.
  const handle = kit.group(root, 0, 1.2, -0.42);
  handle.name = 'printing-handle';
  kit.cylinder(handle, gold, 0, 0, 0, 0.05, 0.05, 1.45).rotation.z = Math.PI / 2;
  for (const side of SIDES) kit.sphere(handle, CORAL, 0.72 * side, 0, 0, 0.13);
  // The platen has the same width and depth as the bed's plate and the same z of -0.1, so it comes
  // down squarely over the blocks.
  const platen = kit.group(root, 0, 0.35, -0.1);
  platen.name = 'printing-platen';
  kit.box(platen, 0x586d70, 0, 0, 0, 2.12, 0.18, 1.35, 0.05).name = 'printing-platen-face';
  kit.cylinder(platen, gold, 0, 0, -0.32, 0.085, 0.085, 1).name = 'printing-shaft';
  // Gets only the platen, so it comes after the platen is placed and the shaft is hung in it.
  fitPrintingShaft(platen);

  const paper = kit.group(root, 0, -0.37, 0.5);
  paper.name = 'printed-paper';
  // After this turn the paper's own y points to the back and its z points up. The group's origin
  // becomes the sheet's front edge at z 0.5.
  paper.rotation.x = -Math.PI / 2;
  // Centred 0.6 along the paper, the sheet covers z 0.5 to -0.7. Its middle falls on -0.1,
  // straight above the blocks.
  kit.box(paper, linen, 0, 0.6, 0, 2.02, 1.2, 0.03, 0.01);
  for (let slot = 0; slot < 3; slot++) {
    const ink = withoutShadows(printMotif(kit, paper, slot, MAKER_COLORS[slot]));
    ink.name = 'printed-ink';
    ink.scale.z = 0.06;
    // The sheet's top face is at 0.015, so 0.021 puts the flat ink just over it and the two don't
    // fight for the same depth.
    ink.position.set(0.61 * (slot - 1), 0.6, 0.021);
  }
  // The places are fixed: handle 0, platen 1, paper 2 and bed 6. The empty groups between them
  // fill 3 to 5.
  return [handle, platen, paper, kit.group(root), kit.group(root), kit.group(root), bed];
};
