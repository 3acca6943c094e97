// Moves the printing press: the roller inks the stamps, their bed slides in, the plate presses the paper on them, and
// the print comes out on rails and is stood up.

import { type Object3D, Vector3 } from 'three';
import { spanRod } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import type { MakerState } from '../../rules/state';
import { PRINT } from './round';

const { PI, sin } = Math;

/** How far the bed is pulled out while its stamps are set and inked. */
export const BED_OUT = 1.05;
const ROLLER = { rest: 2.1, way: 1.45, radius: 0.15 };
const PLATEN = { y: 0.35, stroke: 0.6 };
/** The lower and the upper end of the screw that moves the plate: on the plate, and under the top beam. */
const SHAFT = { foot: 0.075, top: 1.15 };
const PAPER = { y: -0.37, pressed: 0.5, out: 1.75 };

export function fitPrintingShaft(platen: Object3D): void {
  const shaft = platen.getObjectByName('printing-shaft')!;
  const top = SHAFT.top - platen.position.y;
  shaft.position.y = (SHAFT.foot + top) / 2;
  shaft.scale.y = top - SHAFT.foot;
}

export function posePrintingPress(
  [handle, platen, paper, leftBrace, rightBrace, roller, bed]: Object3D[],
  { phase, done }: MakerState,
  progress: number,
): void {
  if (done) {
    paper.position.set(0, PAPER.y, PAPER.out);
    paper.rotation.x = (-PI / 2) * (1 - ease(progress));
    paper.updateMatrix();
    [leftBrace, rightBrace].forEach((brace, i) => {
      const onRail = new Vector3(1.02 * SIDES[i], -0.425, 0.65);
      spanRod(brace, onRail, new Vector3(0.84 * SIDES[i], 1.15, -0.1).applyMatrix4(paper.matrix));
    });
  } else if (phase === PRINT.ink || phase === PRINT.press) {
    roller.position.z = ROLLER.rest - ROLLER.way * sin(PI * progress);
    roller.rotation.x = (ROLLER.rest - roller.position.z) / ROLLER.radius;
    bed.position.z = phase === PRINT.press ? BED_OUT * (1 - ease((progress - 0.7) / 0.3)) : BED_OUT;
    paper.visible = phase === PRINT.press && progress >= 1;
  } else {
    const stroke = ease(progress / 0.28) * (1 - ease((progress - 0.48) / 0.24));
    platen.position.y = PLATEN.y - PLATEN.stroke * stroke;
    fitPrintingShaft(platen);
    handle.rotation.y = TAU * stroke;
    paper.visible = true;
    for (const part of paper.children) if (part.name === 'printed-ink') part.visible = progress >= 0.48;
    const out = ease((progress - 0.72) / 0.28);
    paper.position.set(0, PAPER.y, PAPER.pressed + (PAPER.out - PAPER.pressed) * out);
    paper.rotation.x = -PI / 2;
  }
}
