// The large fluffy friend that the child cares for: mostly head, all fur, and looking up to the child.

import { type Object3D, TorusGeometry, Vector3 } from 'three';
import { mixColours } from '../../../../world/kit/colours';
import { ball, type Point, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';

/** The variants of "animal" that are large friends: three calm ones from 30 on, and the same ones happy from 33 on. */
export const BIG_FRIEND = { calm: 30, happy: 33 };

const HEAD = { y: 0.4, rx: 0.74, ry: 0.55, rz: 0.55, up: 0.34 };
/** Tufts of fur around the head: how many, how far out (1 is the head's edge), and their size. */
const TUFTS = { count: 13, out: 0.86, size: 0.22 };
/** Curls on the forehead, seen from the middle of the head: x, y, z and radius. */
const FRINGE = [
  [-0.2, 0.5, 0.2, 0.16],
  [0.2, 0.5, 0.2, 0.16],
  [0, 0.53, 0.2, 0.19],
] as const;
const CREAM = 0xfff1dd;
const ROSE = 0xf6b3bd;
const DARK = 0x46363f;

export interface FurSpot {
  at: Vector3;
  /** Points away from the fur. */
  normal: Vector3;
}

/** Where things lie on the fur: tangles on the head, mud on the soles, and the bow under the chin. */
export const FUR_SPOTS = {
  tangle: [onHead(-0.5, 0.17), onHead(0, 0.3), onHead(0.5, 0.17)],
  stain: SIDES.map(side => ({ at: new Vector3(0.38 * side, -0.25, 0.74), normal: new Vector3(0, 0.3, 1) })),
  bow: { at: new Vector3(0, -0.08, 0.55), normal: new Vector3(0, 0.35, 1) },
};

/** The spot on the head's fur that lies this far from its middle, seen from the front. */
function onHead(x: number, y: number): FurSpot {
  const { rx, ry, rz, up } = HEAD;
  const at = new Vector3(x, y, headFront(x, y));
  const normal = new Vector3(x / rx ** 2, y / ry ** 2, at.z / rz ** 2).normalize();
  for (const vector of [at, normal]) vector.applyAxisAngle(new Vector3(1, 0, 0), -up);
  at.y += HEAD.y;
  return { at, normal };
}

function headFront(x: number, y: number): number {
  return HEAD.rz * Math.sqrt(1 - (x / HEAD.rx) ** 2 - (y / HEAD.ry) ** 2);
}

/** The variant tells whether the ears are tall, pointed or round. */
export function bigFriend(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  const light = mixColours(colour, 0xffffff, 0.22);
  addBody(kit, group, colour, light);
  const head = kit.group(group, 0, HEAD.y, 0);
  head.rotation.x = -HEAD.up;
  const { rx, ry, rz } = HEAD;
  kit.sphere(head, colour, 0, 0, 0, rx, ry, rz);
  let tuft = 0;
  wreath(TUFTS.count, 1, (x, y) => {
    const at = [TUFTS.out * rx * x, TUFTS.out * ry * y, tuft % 2 ? 0.08 : -0.08] as const;
    return ball(kit, head, tuft++ % 2 ? light : colour, at, TUFTS.size);
  });
  for (const [x, y, z, size] of FRINGE) ball(kit, head, light, [x, y, z], size);
  for (const side of SIDES) addEar(kit, head, colour, variant % 3, side);
  addCheeks(kit, head, light);
  if (variant < BIG_FRIEND.happy) addEyes(kit, head);
  else addHappyEyes(kit, head);
}

function addBody(kit: MeshKit, group: Object3D, colour: number, light: number): void {
  const add = (tint: number, at: Point, ...size: [number, number?, number?]) =>
    ball(kit, group, tint, at, ...size);
  add(colour, [0, -0.22, -0.04], 0.6, 0.34, 0.48);
  add(CREAM, [0, -0.22, 0.14], 0.38, 0.27, 0.34);
  add(light, [0.68, -0.26, -0.28], 0.26);
  for (const side of SIDES) {
    add(light, [0.56 * side, -0.14, 0.24], 0.17, 0.21, 0.2);
    add(colour, [0.38 * side, -0.33, 0.46], 0.23, 0.22, 0.26);
    add(CREAM, [0.38 * side, -0.3, 0.64], 0.17, 0.16, 0.08);
  }
}

function addEar(kit: MeshKit, head: Object3D, colour: number, kind: number, side: number): void {
  const ear = kit.group(head, [0.34, 0.46, 0.6][kind] * side, [0.74, 0.62, 0.5][kind], -0.05);
  ear.rotation.z = [-0.18, -0.4, 0][kind] * side;
  if (kind === 1) {
    kit.cone(ear, colour, 0, 0, 0, 0.27, 0.6).scale.z = 0.6;
    kit.cone(ear, ROSE, 0, -0.04, 0.08, 0.17, 0.4).scale.z = 0.6;
    return;
  }
  const height = kind === 0 ? 0.44 : 0.25;
  const width = kind === 0 ? 0.18 : 0.25;
  ball(kit, ear, colour, [0, 0, 0], width, height, 0.14);
  ball(kit, ear, ROSE, [0, -0.02, 0.09], 0.6 * width, 0.7 * height, 0.08);
}

function addCheeks(kit: MeshKit, head: Object3D, light: number): void {
  ball(kit, head, CREAM, [0, -0.24, 0.44], 0.21, 0.14, 0.13);
  ball(kit, head, DARK, [0, -0.18, 0.565], 0.055, 0.038, 0.03);
  for (const side of SIDES) {
    const smile = kit.torus(head, DARK, 0.045 * side, -0.245, 0.565, 0.045, 0.011);
    smile.scale.y = 0.7;
    ball(kit, head, light, [0.6 * side, -0.28, 0.2], 0.2, 0.17, 0.2);
    ball(kit, head, ROSE, [0.42 * side, -0.2, headFront(0.42, -0.2)], 0.1, 0.065, 0.04);
  }
}

function addEyes(kit: MeshKit, head: Object3D): void {
  // Both eyes are one object, so that they blink together.
  const eyes = kit.group(head, 0, -0.07, 0);
  eyes.name = 'sky-eye';
  for (const side of SIDES) {
    const z = headFront(0.27, -0.07);
    ball(kit, eyes, DARK, [0.27 * side, 0, z], 0.095, 0.125, 0.05);
    ball(kit, eyes, 0xffffff, [0.27 * side + 0.035, 0.05, z + 0.04], 0.036);
    ball(kit, eyes, 0xffffff, [0.27 * side - 0.03, -0.05, z + 0.045], 0.016);
  }
}

/** Happy eyes are closed: two arcs over an open mouth. */
function addHappyEyes(kit: MeshKit, head: Object3D): void {
  for (const side of SIDES) {
    const arc = new TorusGeometry(0.095, 0.026, 6, 14, Math.PI);
    kit.mesh(head, DARK, arc, 0.27 * side, -0.1, headFront(0.27, -0.1) + 0.02).rotation.y = 0.4 * side;
  }
  ball(kit, head, 0xc95f78, [0, -0.31, 0.525], 0.075, 0.06, 0.05);
}
