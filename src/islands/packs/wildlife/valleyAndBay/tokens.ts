// Small things that a child takes in its hand in the valley and the bay, besides the jungle's. Each stands on y 0.

import type { Object3D } from 'three';
import { ball, rodBetween, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import * as jungle from '../environment/tokens';

export type Token = jungle.Token | 'sun' | 'seed' | 'brush' | 'bone' | 'snow' | 'raft' | 'ball';

type Maker = (c: MeshKit, parent: Object3D, index: number) => void;

const COLOURS = [0xf1ba69, 0xb59bd8, 0x77bdb0];
const BONE = 0xf5e4c1;
const DARK = 0x455564;

const colourOf = (index: number) => COLOURS[index % COLOURS.length];

export const TOKENS: Readonly<Record<Token, Maker>> = {
  ...jungle.TOKENS,
  soap: raised(jungle.TOKENS.soap, 0.12),
  towel: raised(jungle.TOKENS.towel, 0.075),
  /** A sun that sits and looks up at the child, with its rays as a collar behind it. */
  sun(c, parent) {
    const rays = c.group(parent, 0, 0.29, -0.02);
    rays.rotation.x = -0.9;
    wreath(8, 0.34, (x, y) => ball(c, rays, 0xffbf4d, [x, y, 0], 0.07, 0.13, 0.06));
    const face = c.group(parent, 0, 0.28, 0);
    face.rotation.x = -0.5;
    ball(c, face, 0xffd77b, [0, 0, 0], 0.28);
    for (const side of SIDES) {
      ball(c, face, DARK, [0.1 * side, 0.04, 0.25], 0.034, 0.042, 0.025);
      ball(c, face, 0xf6a07c, [0.17 * side, -0.045, 0.21], 0.045, 0.03, 0.02).rotation.y = 0.6 * side;
    }
    ball(c, face, 0xd9724f, [0, -0.06, 0.27], 0.045, 0.028, 0.015);
  },
  seed(c, parent) {
    ball(c, parent, 0xb7825e, [0, 0.17, 0], 0.2, 0.17, 0.15);
    rodBetween(c, parent, 0x88b978, [0, 0.3, 0], [0, 0.52, 0], 0.028);
    for (const side of SIDES)
      ball(c, parent, 0x88b978, [0.13 * side, 0.56, 0], 0.15, 0.04, 0.09).rotation.z = 0.5 * side;
  },
  /** A brush that stands on its bristles. */
  brush(c, parent) {
    for (let i = 0; i < 5; i++) c.box(parent, 0xf5e6bd, 0.09 * (i - 2), 0.1, 0, 0.08, 0.2, 0.15, 0.03);
    c.box(parent, 0xe6cc9f, 0, 0.25, 0, 0.48, 0.14, 0.2, 0.05);
    c.box(parent, 0xb48a65, 0, 0.5, 0, 0.13, 0.44, 0.12, 0.05);
    ball(c, parent, 0xb48a65, [0, 0.74, 0], 0.09, 0.09, 0.07);
  },
  /** Bone 0 is a skull, 2 are ribs, the others are long bones. */
  bone(c, parent, index) {
    if (index === 0) skull(c, parent);
    else if (index === 2) {
      rodBetween(c, parent, BONE, [-0.26, 0.28, -0.1], [0.26, 0.28, -0.1], 0.05);
      for (const x of [-0.18, 0, 0.18]) c.torus(parent, BONE, x, 0.24, 0, 0.2, 0.04).rotation.y = Math.PI / 2;
    } else longBone(c, parent, index);
  },
  /** The parts of a snowman: 0 to 2 are snowballs, 3 is the hat, 4 the scarf, 5 nose and eyes. */
  snow(c, parent, index) {
    if (index < 3) {
      const radius = 0.32 - 0.06 * index;
      ball(c, parent, 0xf5fbff, [0, radius, 0], radius);
    } else if (index === 3) {
      c.cylinder(parent, 0x8aa1c5, 0, 0.03, 0, 0.34, 0.34, 0.06);
      c.cylinder(parent, 0x8aa1c5, 0, 0.21, 0, 0.21, 0.19, 0.34);
      c.cylinder(parent, 0xe8b478, 0, 0.1, 0, 0.2, 0.2, 0.08);
    } else if (index === 4) {
      const ring = c.torus(parent, 0xe8b478, 0, 0.08, 0, 0.24, 0.08);
      ring.rotation.x = Math.PI / 2;
      c.box(parent, 0xe8b478, 0.12, 0.045, 0.4, 0.15, 0.07, 0.34, 0.03).rotation.y = 0.2;
    } else {
      c.cone(parent, 0xeeb770, 0, 0.24, 0, 0.11, 0.48);
      for (const side of SIDES) ball(c, parent, DARK, [0.17 * side, 0.065, -0.15], 0.07);
    }
  },
  raft(c, parent, index) {
    c.box(parent, colourOf(index), 0, 0.06, 0, 0.74, 0.12, 0.56, 0.05);
    for (const z of [-0.17, 0, 0.17]) c.box(parent, 0xf3dfb5, 0, 0.14, z, 0.66, 0.07, 0.14, 0.03);
  },
  ball(c, parent, index) {
    ball(c, parent, colourOf(index), [0, 0.28, 0], 0.28);
  },
};

/** Lifts one of the jungle's things, whose origin is its middle, onto y 0. */
function raised(make: Maker, height: number): Maker {
  return (c, parent, index) => make(c, c.group(parent, 0, height), index);
}

/** A fish that stands upright, as if it swam. */
export const fish: Maker = (c, parent, index) => {
  const body = [0xf0ba77, 0x9fb4dd, 0x9acdb3][index];
  ball(c, parent, body, [0.04, 0.2, 0], 0.32, 0.2, 0.14);
  for (const side of SIDES) {
    ball(c, parent, 0x7ba8c2, [-0.36, 0.2 + 0.08 * side, 0], 0.14, 0.07, 0.04).rotation.z = -0.7 * side;
    ball(c, parent, 0x455564, [0.2, 0.25, 0.105 * side], 0.035);
  }
};

function skull(c: MeshKit, parent: Object3D): void {
  ball(c, parent, BONE, [-0.12, 0.3, 0], 0.23, 0.2, 0.18);
  ball(c, parent, BONE, [0.14, 0.25, 0], 0.22, 0.12, 0.13);
  for (const side of SIDES) ball(c, parent, 0x9f9b8d, [-0.06, 0.33, 0.15 * side], 0.075, 0.085, 0.04);
  const jaw = c.box(parent, BONE, 0.08, 0.085, 0, 0.54, 0.1, 0.2, 0.05);
  jaw.rotation.z = -0.08;
}

/** Bones 3 and 4 lie across, bone 5 is longer. */
function longBone(c: MeshKit, parent: Object3D, index: number): void {
  const bone = c.group(parent);
  if (index === 3 || index === 4) bone.rotation.y = 0.37 * Math.PI;
  const half = index === 5 ? 0.38 : 0.26;
  rodBetween(c, bone, BONE, [-half, 0.1, 0], [half, 0.1, 0], 0.06);
  for (const end of SIDES) for (const side of SIDES) ball(c, bone, BONE, [half * end, 0.1, 0.07 * side], 0.1);
}
