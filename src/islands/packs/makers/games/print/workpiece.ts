// A printing press: stamps on a sliding bed, the roller that inks them, and the print, which gets a frame in the end.

import { Color, type Group, type Object3D } from 'three';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_COLORS, MAKER_PALETTE, PURPLE, printMotif, type WorkBuilder } from '../../pieces';
import type { MakerState } from '../../rules/state';
import { BED_OUT, fitPrintingShaft, posePrintingPress } from './pose';
import { PRINT } from './round';

const { PI } = Math;
const { wood, darkWood, linen, gold, cream } = MAKER_PALETTE;

const BARE_STAMP = 0xcda773;
/** How strong the ink looks after each pass of the roller. */
const INKED = [0.45, 0.65, 0.85, 1];

export const workpiece: WorkBuilder = (kit, root, state) => {
  const phase = state?.phase ?? PRINT.frame;
  const motifs = state?.cells ?? [0, 1, 2];
  frame(kit, root);
  const bed = slidingBed(kit, root, motifs, phase, state?.step ?? 0);
  const handle = kit.group(root, 0, 1.2, -0.42);
  handle.name = 'printing-handle';
  kit.cylinder(handle, gold, 0, 0, 0, 0.05, 0.05, 1.45).rotation.z = PI / 2;
  kit.cylinder(handle, gold, 0, 0, 0, 0.12, 0.12, 0.14);
  for (const side of SIDES) kit.sphere(handle, CORAL, 0.72 * side, 0, 0, 0.13);
  const platen = kit.group(root, 0, 0.35, -0.1);
  platen.name = 'printing-platen';
  kit.box(platen, 0x586d70, 0, 0, 0, 2.12, 0.18, 1.35, 0.05).name = 'printing-platen-face';
  kit.box(platen, PURPLE, 0, 0.09, 0, 1.9, 0.04, 1.13, 0.02);
  for (const slot of [0, 1, 2])
    kit.sphere(platen, MAKER_COLORS[slot], 0.61 * (slot - 1), 0, 0.675, 0.07, 0.07, 0.02);
  kit.cylinder(platen, gold, 0, 0, -0.32, 0.085, 0.085, 1).name = 'printing-shaft';
  fitPrintingShaft(platen);

  const paper = sheet(kit, root, motifs, state);
  const braces = SIDES.map(() => {
    const brace = kit.cylinder(root, darkWood, 0, 0, 0, 0.035, 0.035, 1);
    brace.name = 'print-easel-brace';
    brace.visible = state?.done ?? false;
    return brace;
  });
  const roller = inkingRoller(kit, root);
  roller.visible = state !== undefined && (phase === PRINT.ink || phase === PRINT.press);
  const movers = [handle, platen, paper, ...braces, roller, bed];
  if (state?.done) posePrintingPress(movers, state, 1);
  return movers;
};

function frame(kit: MeshKit, root: Object3D): void {
  kit.box(root, darkWood, 0, -0.85, 0, 2.7, 0.16, 1.7, 0.05);
  kit.box(root, wood, 0, -0.8, 1.2, 2.4, 0.1, 2.3, 0.04).name = 'printing-output-floor';
  for (const side of SIDES) {
    kit.box(root, gold, 1.1 * side, -0.425, 1.12, 0.06, 0.06, 2.4, 0.02).name = 'printing-paper-rail';
    kit.box(root, darkWood, 1.1 * side, -0.62, 2.2, 0.1, 0.34, 0.1, 0.03).name = 'printing-paper-rail-post';
    kit.box(root, BLUE, 1.15 * side, 0.15, -0.42, 0.2, 1.9, 0.26, 0.06);
    kit.box(root, gold, 0.95 * side, -0.69, 0.5, 0.08, 0.16, 2.6, 0.02).name = 'printing-bed-rail';
    kit.box(root, darkWood, 1.14 * side, -0.505, 2.1, 0.16, 0.1, 0.2, 0.03).name = 'printing-roller-rest';
  }
  kit.box(root, BLUE, 0, 1.04, -0.42, 2.6, 0.24, 0.32, 0.08).name = 'printing-top-beam';
  for (const motif of [0, 1, 2]) {
    const emblem = withoutShadows(printMotif(kit, root, motif, cream));
    emblem.position.set(0.7 * (motif - 1), 1.04, -0.255);
    emblem.scale.setScalar(0.4);
  }
}

/** The bed with the stamps. It is pulled out towards the child until they are inked. */
function slidingBed(
  kit: MeshKit,
  root: Object3D,
  motifs: readonly number[],
  phase: number,
  step: number,
): Group {
  const bed = kit.group(root, 0, 0, phase < PRINT.press ? BED_OUT : 0);
  bed.name = 'printing-sliding-bed';
  kit.box(bed, 0x616d69, 0, -0.55, -0.1, 2.12, 0.12, 1.35, 0.04);
  kit.box(bed, gold, 0, -0.55, 0.58, 2, 0.06, 0.03, 0.01);
  motifs.forEach((motif, slot) => {
    const block = kit.group(bed, 0.61 * (slot - 1), -0.45, -0.1);
    if (phase === PRINT.set) block.name = `printing-block-${slot}`;
    kit.box(block, linen, 0, -0.04, 0, 0.57, 0.02, 0.66, 0.01);
    if (motif < 0) return;
    const stamp = kit.group(block);
    // The last stamp still drops into its place when inking begins, so it needs its name then, too.
    if (phase <= PRINT.ink) stamp.name = `printing-stamp-${slot}`;
    stamp.rotation.x = -PI / 2;
    kit.box(stamp, darkWood, 0, 0, -0.02, 0.56, 0.65, 0.1, 0.03);
    const ink = new Color(BARE_STAMP);
    if (phase > PRINT.set) ink.lerp(new Color(MAKER_COLORS[slot]), phase === PRINT.ink ? INKED[step] : 1);
    const relief = printMotif(kit, stamp, motif, ink.getHex());
    relief.name = `printing-relief-${slot}`;
    relief.position.z = 0.04;
    relief.scale.z = 0.2;
  });
  return bed;
}

/** The paper: under the plate, or pulled out with its print. */
function sheet(kit: MeshKit, root: Object3D, motifs: readonly number[], state?: MakerState): Group {
  const isPrinted = !state || state.phase >= PRINT.frame;
  const paper = kit.group(root, 0, -0.37, state && isPrinted ? 1.75 : 0.5);
  paper.name = 'printed-paper';
  paper.rotation.x = -PI / 2;
  paper.visible = !state || state.phase >= PRINT.press;
  kit.box(paper, linen, 0, 0.6, 0, 2.02, 1.2, 0.03, 0.01);
  motifs.forEach((motif, slot) => {
    if (motif < 0) return;
    const ink = withoutShadows(printMotif(kit, paper, motif, MAKER_COLORS[slot]));
    ink.name = 'printed-ink';
    ink.scale.z = 0.06;
    ink.position.set(0.61 * (slot - 1), 0.6, 0.021);
    ink.visible = isPrinted;
  });
  if (state?.done) {
    const colour = MAKER_COLORS[state.selected % 3];
    for (const side of SIDES) {
      kit.box(paper, colour, 1.09 * side, 0.6, -0.02, 0.15, 1.5, 0.1, 0.04);
      kit.box(paper, colour, 0, 0.6 + 0.675 * side, -0.02, 2.3, 0.15, 0.1, 0.04);
    }
  }
  return paper;
}

function inkingRoller(kit: MeshKit, root: Object3D): Group {
  const roller = kit.group(root, 0, -0.25, 2.1);
  roller.name = 'print-inking-roller';
  kit.cylinder(roller, PURPLE, 0, 0, 0, 0.15, 0.15, 1.95).rotation.z = PI / 2;
  for (const side of SIDES)
    kit.cylinder(roller, darkWood, 1.08 * side, 0, 0, 0.07, 0.07, 0.24).rotation.z = PI / 2;
  return roller;
}
