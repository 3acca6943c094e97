// The small birds and butterflies of orchard and sky games.

import type { Group, Object3D } from 'three';
import { SIDES } from '../../world/kit/shapes';
import { HEADING_ORDER } from './motion';
import { fuse, type ShapeKit } from './shapeKit';

const FEATHERS = 0xffd978;
const BELLY = 0xfff6e2;
const BEAK = 0xe8733f;
const EYE = 0x4c4440;
const BUTTERFLY_BODY = 0x4c4440;

interface Winged {
  group: Group;
  wings: [Group, Group];
}

export function buildBird(kit: ShapeKit, parent: Object3D, scale = 1, colour = FEATHERS): Winged {
  const group = flyer(kit, parent, scale);
  kit.sphere(group, colour, 0, 0, 0, 0.26, 0.11, 0.12);
  kit.sphere(group, colour, 0.22, 0.06, 0, 0.1);
  kit.sphere(group, BELLY, 0.05, -0.04, 0, 0.17, 0.06, 0.08);
  kit.cone(group, BEAK, 0.36, 0.05, 0, 0.045, 0.15).rotation.z = -Math.PI / 2;
  for (const side of SIDES) kit.sphere(group, EYE, 0.27, 0.09, 0.075 * side, 0.02);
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
