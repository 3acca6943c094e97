// A fairy over the piano. She hovers on a leaf, flaps her wings, and a ring lights up behind her when she sings.

import { type Group, type Mesh, type Object3D, TorusGeometry, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, taperedRod, tubeAlong, turned } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { bounce } from '../kits/bounce';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';
import { glowing } from './glow';
import { WORKSHOP_PALETTE } from './palette';

const PLACES: readonly Point[] = [
  [-5.2, 5.8, -1],
  [-2.65, 6.7, -2],
  [0, 7.2, -3],
  [2.7, 6.7, -2],
  [5.2, 5.8, -1],
];
const HALO = 0xffe5a0;
const SKIN = [0xf6cfae, 0xd9a57e, 0xf3c7a3, 0xb98058, 0xf8d6b8];
const HAIR = [0x8a4f35, 0x4a352e, 0xe0b060, 0x3c2d2b, 0xb8623a];
const GOLD = 0xf5c65c;
const LEAF = 0x7fbd6a;
const DARK = 0x3f3034;
const PHASE = 1.17;
const SIZE = 1.15;

/** The buns and curls of each fairy's hair, by which the child tells her from the others: [x, y, radius]. */
const STYLES: readonly (readonly (readonly [number, number, number])[])[] = [
  [
    [-0.4, 0.42, 0.16],
    [0.4, 0.42, 0.16],
  ],
  [
    [-0.3, 0.2, 0.17],
    [0.3, 0.2, 0.17],
    [-0.3, 0, 0.12],
    [0.3, 0, 0.12],
  ],
  [
    [-0.34, 0.3, 0.14],
    [0.34, 0.3, 0.14],
    [-0.36, 0.12, 0.12],
    [0.36, 0.12, 0.12],
    [-0.38, -0.04, 0.09],
    [0.38, -0.04, 0.09],
  ],
  [
    [-0.28, 0.68, 0.16],
    [0.28, 0.68, 0.16],
  ],
  [
    [0.42, 0.5, 0.15],
    [0.5, 0.32, 0.12],
    [0.52, 0.16, 0.08],
  ],
];

export interface FairyRig {
  root: Group;
  wings: Group[];
  halo: Mesh;
  base: Vector3;
  phase: number;
  /** The stage time until which the halo shows. */
  flash: number;
  /** The stage time at which she last sang. She hops when she sings. */
  sang: number;
}

export function makeFairy(stage: ActivityStage, parent: Object3D, index: number): FairyRig {
  const root = addGroup(parent, ...PLACES[index]);
  const body = addGroup(root);
  dress(stage, body, WORKSHOP_PALETTE[index], SKIN[index]);
  head(stage, body, index);
  leaf(stage, body);
  mergeStaticMeshes(stage, body, [], paintedGlow(stage, 0x1c1714));
  const wings = SIDES.map(side => makeWing(stage, root, side));
  for (const part of [body, ...wings]) part.scale.setScalar(SIZE);
  const halo = stage.mesh(root, HALO, new TorusGeometry(0.69, 0.09, 8, 36), 0, 0.2, -0.06);
  halo.material = glowing(stage, HALO, 0.8);
  halo.castShadow = halo.visible = false;
  return {
    root,
    wings,
    halo,
    base: new Vector3(...PLACES[index]),
    phase: index * PHASE,
    flash: 0,
    sang: Number.NEGATIVE_INFINITY,
  };
}

export function moveFairy(
  { root, wings, halo, base, phase, flash, sang }: FairyRig,
  time: number,
  calm: boolean,
) {
  const sway = (size: number, speed: number) => (calm ? 0 : size * Math.sin(speed * time + phase));
  root.position.y = base.y + sway(0.09, 1.4);
  root.rotation.y = sway(0.08, 0.8);
  wings.forEach((wing, side) => {
    wing.rotation.y = SIDES[side] * sway(0.13, 5);
  });
  const stretch = calm ? 0 : bounce(time - sang);
  root.scale.set(1 - stretch, 1 + stretch, 1 - stretch);
  halo.visible = time < flash;
  // The halo of a fairy who waits for the child pulses.
  halo.scale.setScalar(flash === Number.POSITIVE_INFINITY ? 1.08 + sway(0.08, 4) : 1);
}

function dress(stage: ActivityStage, body: Object3D, colour: number, skin: number): void {
  turned(
    stage,
    body,
    colour,
    [
      [0, -0.46],
      [0.36, -0.44],
      [0.37, -0.38],
      [0.22, -0.12],
      [0.12, 0.12],
      [0, 0.14],
    ],
    18,
  );
  for (const side of SIDES) {
    taperedRod(stage, body, skin, [0.12 * side, -0.42, 0], [0.12 * side, -0.6, 0.02], 0.045);
    ball(stage, body, colour, [0.12 * side, -0.62, 0.05], 0.08, 0.06, 0.12);
    taperedRod(stage, body, skin, [0.12 * side, 0.04, 0.02], [0.36 * side, -0.1, 0.1], 0.05, 0.04);
    ball(stage, body, skin, [0.37 * side, -0.11, 0.1], 0.055);
  }
}

function head(stage: ActivityStage, body: Object3D, index: number): void {
  const [skin, hair] = [SKIN[index], HAIR[index]];
  ball(stage, body, skin, [0, 0.4, 0.03], 0.34, 0.32, 0.31);
  ball(stage, body, hair, [0, 0.47, -0.07], 0.38, 0.35, 0.32);
  ball(stage, body, hair, [0, 0.65, 0.08], 0.28, 0.12, 0.22);
  for (const [x, y, radius] of STYLES[index]) ball(stage, body, hair, [x, y, -0.06], radius);
  for (const side of SIDES) {
    ball(stage, body, DARK, [0.13 * side, 0.36, 0.315], 0.045, 0.062, 0.03);
    ball(stage, body, 0xffffff, [0.13 * side - 0.012, 0.385, 0.345], 0.016);
    ball(stage, body, 0xef9f95, [0.21 * side, 0.27, 0.28], 0.055, 0.035, 0.03);
  }
  const smile: Point[] = [
    [-0.06, 0.265, 0.318],
    [0, 0.24, 0.328],
    [0.06, 0.265, 0.318],
  ];
  tubeAlong(stage, body, DARK, smile, 0.013, 6, 5);
  stage.cone(body, GOLD, 0, 0.85, 0.02, 0.1, 0.24);
}

/** The leaf that carries her, its tip at one side. */
function leaf(stage: ActivityStage, body: Object3D): void {
  ball(stage, body, LEAF, [0, -0.7, 0.04], 0.32, 0.035, 0.2);
  ball(stage, body, LEAF, [0.28, -0.68, 0.04], 0.2, 0.03, 0.09).rotation.z = 0.2;
}

function makeWing(stage: ActivityStage, root: Object3D, side: number): Group {
  const wing = addGroup(root, 0.06 * side, 0.02, -0.2);
  for (const [x, y, long, wide, tilt, colour] of [
    [0.4, 0.2, 0.4, 0.23, 0.55, 0xf4f8ff],
    [0.32, -0.18, 0.28, 0.17, -0.45, 0xe3eefb],
  ]) {
    const blade = ball(stage, wing, colour, [x * side, y, 0], long, wide, 0.025, { far: true });
    blade.rotation.z = tilt * side;
  }
  mergeStaticMeshes(stage, wing, [], paintedGlow(stage, 0x404a58));
  wing.traverse(part => {
    part.castShadow = false;
  });
  return wing;
}
