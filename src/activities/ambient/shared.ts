// The small flyers, the perches and the tap gate that orchard and sky games share.

import { type Group, type Object3D, Vector3 } from 'three';
import { SIDES } from '../../world/kit/shapes';
import type { AmbientSpot } from './AmbientVisitor';
import { groundHeading, HEADING_ORDER } from './motion';
import { fuse, type ShapeKit } from './shapeKit';

const BELLY = 0xf2efe6;
const BEAK = 0xe2a74f;
const BUTTERFLY_BODY = 0x4c4440;

export interface Winged {
  group: Group;
  wings: [Group, Group];
}

export function buildBird(kit: ShapeKit, parent: Object3D, colour = 0x5d6874, scale = 1): Winged {
  const group = flyer(kit, parent, scale);
  kit.sphere(group, colour, 0, 0, 0, 0.26, 0.11, 0.12);
  kit.sphere(group, colour, 0.22, 0.06, 0, 0.1);
  kit.sphere(group, BELLY, 0.05, -0.04, 0, 0.17, 0.06, 0.08);
  kit.cone(group, BEAK, 0.34, 0.05, 0, 0.03, 0.09).rotation.z = -Math.PI / 2;
  kit.sphere(group, colour, -0.3, 0.02, 0, 0.13, 0.025, 0.08).rotation.z = 0.1;
  fuse(group);
  const [left, right] = SIDES.map(side => {
    const wing = kit.group(group, 0.02, 0.06, 0.08 * side);
    kit.sphere(wing, colour, -0.03, 0, 0.3 * side, 0.13, 0.022, 0.32);
    return wing;
  });
  return { group, wings: [left, right] };
}

export function buildButterfly(kit: ShapeKit, parent: Object3D, colour: number, scale = 1): Winged {
  const group = flyer(kit, parent, scale);
  kit.sphere(group, BUTTERFLY_BODY, 0, 0, 0, 0.1, 0.025, 0.025);
  const [left, right] = SIDES.map(side => {
    const wing = kit.group(group);
    kit.sphere(wing, colour, 0.03, 0.005, 0.09 * side, 0.06, 0.008, 0.09);
    kit.sphere(wing, colour, -0.05, 0.005, 0.07 * side, 0.045, 0.008, 0.06);
    return fuse(wing);
  });
  return { group, wings: [left, right] };
}

function flyer(kit: ShapeKit, parent: Object3D, scale: number): Group {
  const group = kit.group(parent);
  group.rotation.order = HEADING_ORDER;
  group.scale.setScalar(scale);
  return group;
}

/** Bursts of wing beats between glides. */
export function flapWings({ wings }: Pick<Winged, 'wings'>, time: number, phase = 0): void {
  const beating = Math.sin(0.9 * time + phase) > -0.2;
  const angle = beating ? 0.6 * Math.sin(13 * time + phase) : 0.12;
  wings[0].rotation.x = angle;
  wings[1].rotation.x = -angle;
}

/** Where a hummingbird hovers to sip: in front of the blossom, a little towards the middle. */
export function flowerPerch(head: Vector3, scale = 1.9): AmbientSpot {
  const side = head.x < 0 ? -1 : 1;
  const at = new Vector3(-0.45 * side, 0, 1)
    .normalize()
    .multiplyScalar(0.47 * scale)
    .add(head);
  at.y -= 0.12 * scale;
  const from = new Vector3(3.2 * side, 1.3, 0.6).multiplyScalar(scale).add(at);
  return { at, from, side, heading: groundHeading(at, head) };
}

/** A press goes to the visitors only when the game itself has no use for it. */
export function visitorTapAllowed(press: {
  available: boolean;
  control: boolean;
  carrying: boolean;
}): boolean {
  return press.available && !press.control && !press.carrying;
}
