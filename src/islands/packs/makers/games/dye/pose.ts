// Moves a cloth into the tub, through the wringer and onto the line. Two cords hold it on the way.

import { Color, type Mesh, type MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { spanRod } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { MAKER_PALETTE, SECONDARY_DYE_COLORS } from '../../pieces/palette';
import type { MakerState } from '../../rules/state';
import { DYE, dyeMixIndex } from './round';

const { PI } = Math;

export const WRINGER_X = 1.27;

export function poseDyeCloth(
  [dipped, crank, lowerRoller, upperRoller, leftCord, rightCord, ...dyed]: Object3D[],
  { phase, aux }: MakerState,
  progress: number,
): void {
  let cloth = dipped;
  if (phase === DYE.squeeze) {
    soak(cloth, SECONDARY_DYE_COLORS[dyeMixIndex(aux)], ease((progress - 0.35) / 0.45));
    cloth.position.set(0, 1.5 - 1.3 * ease(progress), 0.1);
  } else if (phase === DYE.hang) {
    const [lift, over, through] = [progress / 0.25, (progress - 0.25) / 0.25, (progress - 0.5) / 0.5].map(
      ease,
    );
    cloth.position.set(WRINGER_X * over, 0.2 + 1.5 * lift - 0.7 * over, 0.1 - 0.85 * over + 1.5 * through);
    cloth.rotation.x = (-PI / 4) * over * (1 + ease(through / 0.2));
    lowerRoller.rotation.x = crank.rotation.x = 2 * TAU * progress;
    upperRoller.rotation.x = -2 * TAU * progress;
  } else if (dyed.length > 0) {
    cloth = dyed[dyed.length - 1];
    const up = ease(progress);
    const peg = 0.8 * (dyed.length - 2);
    cloth.position.set(WRINGER_X + (peg - WRINGER_X) * up, 1 + 0.9 * up, 0.75 - 1.45 * up);
    cloth.rotation.x = (-PI / 2) * (1 - up);
  }
  cloth.updateMatrix();
  [leftCord, rightCord].forEach((cord, i) => {
    cord.visible = progress < 1;
    const corner = new Vector3(0.25 * SIDES[i], 0.35, 0).applyMatrix4(cloth.matrix);
    spanRod(cord, new Vector3(0.6 * SIDES[i], 2.3, -0.8), corner);
  });
}

/** Colours a cloth by `part`, from 0 (undyed) to 1. Its fabric must have a material of its own. */
function soak(cloth: Object3D, colour: number, part: number): void {
  const { material } = cloth.getObjectByName('dye-cloth-fabric') as Mesh<never, MeshStandardMaterial>;
  material.color.set(MAKER_PALETTE.linen).lerp(new Color(colour), part);
}
