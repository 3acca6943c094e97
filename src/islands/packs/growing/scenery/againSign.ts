import { type Group, type Object3D, TorusGeometry } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { OrchardKind } from '../kinds';
import { placeOf } from '../place';
import { ORCHARD_PALETTE } from '../props';

const USUAL_PLACE = [0, 0.8, 3] as const;
const GREEN = 0x609a81;
const ARROW = { radius: 0.23, tube: 0.04, arc: 1.65 * Math.PI, turn: 0.4 };

/** The sign that starts another round: a round arrow on a post. */
export function orchardAgainSign(kit: MeshKit, parent: Object3D, kind: OrchardKind): Group {
  const sign = kit.group(parent, ...(placeOf(kind).sign ?? USUAL_PLACE));
  kit.cylinder(sign, ORCHARD_PALETTE.wood, 0, -0.4, -0.04, 0.055, 0.065, 0.8);
  for (const [colour, radius, z] of [
    [ORCHARD_PALETTE.wood, 0.47, -0.03],
    [ORCHARD_PALETTE.cream, 0.43, 0],
  ]) {
    kit.cylinder(sign, colour, 0, 0, z, radius, radius, 0.07).rotation.x = Math.PI / 2;
  }
  const arrow = kit.group(sign, 0, 0, 0.06);
  arrow.rotation.z = ARROW.turn;
  const { radius, tube, arc } = ARROW;
  kit.mesh(arrow, GREEN, new TorusGeometry(radius, tube, 8, 32, arc), 0, 0, 0);
  const head = kit.cone(arrow, GREEN, radius * Math.cos(arc), radius * Math.sin(arc), 0, 0.11, 0.18);
  head.rotation.z = arc;
  return sign;
}
