// The body that small birds, pigeons and gulls share, and its poses. The beak points along +x.

import type { Group, Object3D } from 'three';
import { fuse, type ShapeKit } from '../../../../activities/ambient/shapeKit';
import { SIDES } from '../../../../world/kit/shapes';

interface BirdColours {
  body: number;
  belly: number;
  wing: number;
  head: number;
  beak: number;
  leg: number;
  neck?: number;
  tail?: number;
  eye?: number;
}

export interface BirdRig {
  root: Group;
  body: Group;
  head: Group;
  /** The one on the +z side comes first. */
  wings: Group[];
  legs: Group;
}

const EYE = 0x36454d;
export const HEAD_X = 0.17;

export function buildBirdRig(kit: ShapeKit, parent: Object3D, colours: BirdColours, span = 1.2): BirdRig {
  const root = kit.group(parent);
  root.rotation.order = 'YXZ';
  const body = kit.group(root, 0, 0.17, 0);
  kit.sphere(body, colours.body, 0, 0.08, 0, 0.22, 0.15, 0.14);
  kit.sphere(body, colours.belly, 0.05, 0.045, 0, 0.17, 0.12, 0.115);
  if (colours.neck !== undefined) kit.sphere(body, colours.neck, 0.13, 0.15, 0, 0.095, 0.1, 0.085);
  const tail = kit.box(body, colours.tail ?? colours.wing, -0.24, 0.12, 0, 0.2, 0.03, 0.11);
  tail.rotation.z = 0.25;
  const wings = [1, -1].map(side => {
    const wing = kit.group(body, 0.03, 0.13, 0.105 * side);
    kit.sphere(wing, colours.wing, -0.1 * span, 0, 0, 0.16 * span, 0.025, 0.075);
    kit.sphere(wing, colours.wing, -0.02 * span, 0.004, 0, 0.08 * span, 0.03, 0.06);
    return fuse(wing);
  });
  const head = kit.group(body, HEAD_X, 0.21, 0);
  kit.sphere(head, colours.head, 0, 0, 0, 0.095);
  kit.cone(head, colours.beak, 0.115, -0.01, 0, 0.03, 0.08).rotation.z = -Math.PI / 2;
  for (const side of SIDES) {
    if (colours.eye !== undefined) kit.sphere(head, colours.eye, 0.04, 0.02, 0.077 * side, 0.024);
    kit.sphere(head, EYE, 0.047, 0.02, 0.082 * side, colours.eye === undefined ? 0.021 : 0.018);
    kit.sphere(head, 0xffffff, 0.056, 0.029, 0.096 * side, 0.006);
  }
  fuse(head);
  fuse(body, [head, ...wings]);
  const legs = kit.group(root);
  for (const side of SIDES) {
    kit.cylinder(legs, colours.leg, 0, 0.07, 0.045 * side, 0.011, 0.14);
    kit.sphere(legs, colours.leg, 0.02, 0.008, 0.045 * side, 0.045, 0.01, 0.025);
  }
  fuse(legs);
  return { root, body, head, wings, legs };
}

/**
 * Poses a bird. `open` goes from folded wings (0) to spread ones (1), `flap` is how far they beat, `lean` bows the body
 * to peck, and `look` turns the head.
 */
export function poseBirdRig(
  { body, head, wings, legs }: BirdRig,
  open: number,
  flap: number,
  lean = 0,
  look = 0,
): void {
  const spread = 0.12 + 1.32 * open;
  wings[0].rotation.set(-flap, spread, 0);
  wings[1].rotation.set(flap, -spread, 0);
  body.rotation.z = -0.55 * lean;
  head.rotation.set(0, look, -0.3 * lean);
  head.position.x = HEAD_X;
  legs.visible = open < 0.5;
}
