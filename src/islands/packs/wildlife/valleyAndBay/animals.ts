// A dinosaur, a seal, a bear, and what turns a bird into a penguin. Each stands on y 0 and looks along +z.

import { CatmullRomCurve3, type Group, type Object3D, Vector3 } from 'three';
import { mixColours, shaded } from '../../../../world/kit/colours';
import { ball, type Point, tubeAlong, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { taperedTube } from '../../../../world/kit/taperedTube';
import type { AnimalRig } from '../kit';

/**
 * Builds animals out of balls, tubes and a few other simple shapes, added straight to the group
 * that the caller passes in. The makers return a rig with handles to the parts that can move on
 * their own, while dressPenguin adds to a bird that already has one. Face parts belong to the head
 * group, so they follow when the head turns; necks and bodies belong to the animal and stay. The
 * helpers charm, smile and flesh are shared, and their points are in the space of the parent they
 * are given.
 */
type AnimalMaker = (c: MeshKit, animal: Group, colour: number) => AnimalRig;

const DARK = 0x2e4140;
const NOSE = 0x594c45;
const BLUSH = 0xf0a093;
const CREAM = 0xffefd4;

/** A glint in each eye, and cheeks. */
function charm(c: MeshKit, head: Object3D, [eyeX, ...eye]: Point, [cheekX, ...cheek]: Point): void {
  for (const side of SIDES) {
    // The shift of 0.015 is not mirrored, so both glints sit towards the same side, as if from one
    // light.
    ball(c, head, 0xffffff, [eyeX * side + 0.015, ...eye], 0.017);
    ball(c, head, BLUSH, [cheekX * side, ...cheek], 0.055, 0.038, 0.035).rotation.y = 0.7 * side;
  }
}

function smile(c: MeshKit, head: Object3D, width: number, y: number, z: number): void {
  // The middle hangs lower and the corners lie further back, which wraps the mouth around a round
  // snout. With width 0.1 the middle drops by 0.045 and the corners recede by 0.025.
  const lips: Point[] = [
    [-width, y, z - 0.25 * width],
    [0, y - 0.45 * width, z],
    [width, y, z - 0.25 * width],
  ];
  tubeAlong(c, head, NOSE, lips, 0.013, 8, 5);
}

/** A body or a neck along a line of points, with the radii that it has on its way. */
function flesh(
  c: MeshKit,
  parent: Object3D,
  colour: number,
  way: readonly Point[],
  radii: readonly number[],
): void {
  // The radii are spread evenly over t from 0 to 1, whatever the number of points in the way; at
  // least two are needed.
  const thickness = (t: number) => {
    // Stops just short of the last index, so that from + 1 still exists at t = 1: with three
    // radii, at is at most 1.999 and from is 1.
    const at = Math.min(t * (radii.length - 1), radii.length - 1.001);
    const from = Math.floor(at);
    // Cosine easing lets the thickness level off at each radius instead of making a kink. For
    // radii 0.33, 0.24 and 0.17, t = 0.25 gives at = 0.5, part = 0.5 and a radius of 0.285.
    const part = (1 - Math.cos(Math.PI * (at - from))) / 2;
    return radii[from] + (radii[from + 1] - radii[from]) * part;
  };
  const curve = new CatmullRomCurve3(way.map(point => new Vector3(...point)));
  c.mesh(parent, colour, taperedTube(curve, thickness, 12, 12), 0, 0, 0);
  // Balls with the end radii round off both ends of the tube.
  ball(c, parent, colour, way[0], radii[0]);
  ball(c, parent, colour, way[way.length - 1], radii[radii.length - 1]);
}

/** Gives a bird a penguin's white cheeks, round white belly and upright feathers. */
export function dressPenguin(c: MeshKit, penguin: Group, { head }: AnimalRig, colour: number): void {
  ball(c, penguin, colour, [0, 0.42, -0.02], 0.38, 0.37, 0.35);
  ball(c, penguin, CREAM, [0, 0.47, 0.19], 0.25, 0.35, 0.22);
  // A rig may come without a head; the bird then gets just its new body and belly.
  if (!head) return;
  for (const side of SIDES) {
    ball(c, head, CREAM, [0.11 * side, 0.03, 0.12], 0.135, 0.155, 0.135);
    ball(c, head, DARK, [0.125 * side, 0.06, 0.24], 0.048, 0.055, 0.04);
    ball(c, head, 0xf4b94c, [0.215 * side, -0.1, 0.05], 0.06, 0.1, 0.09);
  }
  charm(c, head, [0.12, 0.085, 0.275], [0.18, -0.035, 0.215]);
  // The same number moves a feather sideways and tilts it outwards, so the three fan out.
  for (const lean of [-0.6, 0, 0.6])
    ball(c, head, colour, [0.07 * lean, 0.27, -0.02], 0.025, 0.08, 0.025).rotation.z = -lean;
}

export const dino: AnimalMaker = (c, animal, colour) => {
  const pale = mixColours(colour, 0xffffff, 0.45);
  ball(c, animal, colour, [0, 0.74, -0.18], 0.44, 0.4, 0.62);
  // Half of the leg's profile, as distance from its axis and height. It begins and ends at
  // distance 0, which closes the sole and the top.
  const leg = [
    [0, 0.02],
    [0.16, 0.04],
    [0.15, 0.2],
    [0.18, 0.5],
    [0, 0.62],
  ] as const;
  for (const x of [-0.27, 0.27])
    for (const z of [-0.52, 0.2]) {
      turned(c, animal, colour, leg, 14).position.set(x, 0, z);
      ball(c, animal, 0xd3c59b, [x, 0.07, z + 0.05], 0.175, 0.07, 0.2);
    }
  const neck: Point[] = [
    [0, 0.78, 0.2],
    [0, 1.05, 0.5],
    [0, 1.5, 0.68],
  ];
  flesh(c, animal, colour, neck, [0.33, 0.24, 0.17]);

  const head = c.group(animal, 0, 1.56, 0.75);
  ball(c, head, colour, [0, 0.04, 0], 0.29, 0.26, 0.28);
  ball(c, head, colour, [0, -0.05, 0.2], 0.22, 0.15, 0.22);
  ball(c, head, pale, [0, -0.12, 0.19], 0.19, 0.1, 0.2);
  for (const side of SIDES) {
    ball(c, head, DARK, [0.155 * side, 0.1, 0.225], 0.056, 0.068, 0.045);
    ball(c, head, shaded(colour, 0.5), [0.07 * side, 0.01, 0.385], 0.02, 0.016, 0.015);
  }
  charm(c, head, [0.155, 0.13, 0.263], [0.24, -0.02, 0.21]);
  smile(c, head, 0.1, -0.1, 0.402);

  // The group's origin is the joint at the rump. The tail's first point lies 0.15 in front of it,
  // inside the body, so the root stays covered when the tail swings.
  const tail = c.group(animal, 0, 0.68, -0.79);
  const way: Point[] = [
    [0, 0.04, 0.15],
    [0, -0.13, -0.2],
    [-0.1, -0.17, -0.52],
    [-0.26, 0.02, -0.76],
  ];
  flesh(c, tail, colour, way, [0.27, 0.18, 0.11, 0.07]);

  // Height, place along the back and tilt of each spike; a negative tilt tips the point backwards.
  for (const [y, z, lean] of [
    [1.42, 0.5, -0.9],
    [1.13, 0.23, -0.7],
    [1.14, -0.1, -0.1],
    [1.1, -0.42, -0.4],
    [0.93, -0.72, -0.85],
  ])
    c.cone(animal, 0xe8bc5e, 0, y + 0.04, z, 0.1, 0.24).rotation.x = lean;
  return { wings: [], head, tail };
};

export const seal: AnimalMaker = (c, animal, colour) => {
  // Runs from the hind end to the neck. Height less radius is 0.02, 0.01 and 0.01 for the first
  // three pairs, so the belly lies along the ground, and then the chest rises.
  const body: Point[] = [
    [0, 0.12, -0.88],
    [0, 0.25, -0.5],
    [0, 0.34, -0.05],
    [0, 0.46, 0.25],
    [0, 0.62, 0.38],
  ];
  flesh(c, animal, colour, body, [0.1, 0.24, 0.33, 0.3, 0.24]);
  for (const side of SIDES) {
    ball(c, animal, colour, [0.38 * side, 0.06, 0.16], 0.24, 0.05, 0.12).rotation.set(
      0,
      -0.5 * side,
      -0.12 * side,
    );
    ball(c, animal, colour, [0.13 * side, 0.07, -1.02], 0.1, 0.045, 0.21).rotation.y = -0.5 * side;
  }

  const head = c.group(animal, 0, 0.63, 0.43);
  ball(c, head, colour, [0, 0.05, 0], 0.28, 0.26, 0.27);
  c.eyes(head, 0, 0.09, 0.215, 0.135, 0.06);
  for (const side of SIDES) {
    ball(c, head, 0xe1d4b9, [0.065 * side, -0.04, 0.24], 0.092, 0.075, 0.08);
    // Multiplying the tilt by side mirrors the whiskers.
    for (const lean of [-0.25, 0.1])
      c.box(head, CREAM, 0.22 * side, -0.04 + 0.1 * lean, 0.25, 0.17, 0.012, 0.012).rotation.z = lean * side;
  }
  ball(c, head, NOSE, [0, 0.02, 0.305], 0.05, 0.036, 0.035);
  charm(c, head, [0.13, 0.118, 0.268], [0.21, -0.005, 0.185]);
  smile(c, head, 0.06, -0.085, 0.315);
  return { wings: [], head };
};

/** A bear that sits and shows the child its soles. */
export const bear: AnimalMaker = (c, animal) => {
  const fur = 0xece9dd;
  const skin = 0xdcc3a0;
  ball(c, animal, fur, [0, 0.46, -0.02], 0.4, 0.45, 0.36);
  ball(c, animal, fur, [0, 0.42, 0.13], 0.31, 0.33, 0.27);
  ball(c, animal, fur, [0, 0.22, -0.38], 0.1);
  const head = c.group(animal, 0, 1, 0.025);
  ball(c, head, fur, [0, 0.05, 0], 0.37, 0.32, 0.31);
  ball(c, head, 0xead3ad, [0, -0.05, 0.25], 0.18, 0.135, 0.15);
  ball(c, head, NOSE, [0, 0.01, 0.385], 0.065, 0.045, 0.04);
  c.eyes(head, 0, 0.11, 0.27, 0.145, 0.05);
  charm(c, head, [0.145, 0.135, 0.31], [0.245, -0.02, 0.235]);
  smile(c, head, 0.07, -0.075, 0.395);
  for (const side of SIDES) {
    ball(c, head, fur, [0.27 * side, 0.32, -0.02], 0.115, 0.115, 0.07);
    ball(c, head, skin, [0.27 * side, 0.32, 0.03], 0.07, 0.07, 0.04);
    const [shoulder, paw]: Point[] = [
      [0.31 * side, 0.7, 0.05],
      [0.43 * side, 0.36, 0.2],
    ];
    // Two points make a straight arm, and the larger ball at its end serves as the paw.
    flesh(c, animal, fur, [shoulder, paw], [0.1, 0.12]);
    ball(c, animal, fur, [0.23 * side, 0.15, 0.3], 0.16, 0.15, 0.2);
    ball(c, animal, skin, [0.23 * side, 0.12, 0.485], 0.085, 0.07, 0.03);
    // The outer toes sit 0.025 lower than the middle one, which gives an arch above the sole.
    for (const toe of [-0.075, 0, 0.075])
      ball(c, animal, skin, [0.23 * side + toe, 0.225 - Math.abs(toe) / 3, 0.455], 0.03, 0.03, 0.025);
  }
  return { wings: [], head };
};
