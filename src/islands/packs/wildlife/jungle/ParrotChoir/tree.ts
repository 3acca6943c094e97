// The parrots' tree: a thick trunk with a branch for each of them, a crown, and four boughs that grow towards the child
// when there is a choir to seat.

import { Group, type Object3D } from 'three';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

/** Where the parrots live, and where they can be seated. */
export const HOMES: readonly Point[] = [
  [-2, 2.45, -1],
  [-0.7, 3.5, -2],
  [0.8, 3.5, -2],
  [2, 2.45, -1],
];
export const SEATS: readonly Point[] = [
  [-2.1, 1.55, 1.4],
  [-0.7, 1.85, 1.5],
  [0.7, 1.85, 1.5],
  [2.1, 1.55, 1.4],
];

const BARK = 0x94694a;
const TRUNK = { height: 5.6, z: -2.8, foot: 0.95, top: 0.46 };
/** Where the boughs leave the trunk. */
const FORK: Point = [0, 0.95, -2.3];

const BLOSSOMS = [0xf2a3b3, 0xfff3d6, 0xf0b24a];
const CROWN: readonly (readonly [at: Point, radius: number, colour: number])[] = [
  [[0, 6.6, -3.3], 1.55, 0x74b04e],
  [[-1.7, 6, -3.3], 1.35, 0x5f9c48],
  [[1.7, 6.05, -3.3], 1.35, 0x68a64a],
  [[-3, 5.35, -3.2], 1.05, 0x74b04e],
  [[3, 5.4, -3.2], 1.05, 0x5f9c48],
  [[-0.75, 5.7, -2.7], 0.95, 0x86c154],
  [[0.95, 5.75, -2.7], 0.9, 0x7bb850],
];

export function parrotTree(kit: JungleKit, root: Object3D): void {
  const { c } = kit;
  const tree = c.group(root);
  const { height, z, foot, top } = TRUNK;
  c.cylinder(tree, BARK, 0, height / 2, z, top, foot, height);
  for (const side of SIDES) {
    kit.branch(
      tree,
      [
        [0.35 * side, 0.75, z + 0.4],
        [0.9 * side, 0.25, z + 0.8],
        [1.75 * side, 0.02, z + 1.25],
      ],
      0.24,
      BARK,
    );
    ball(c, tree, BARK, [1.75 * side, 0.02, z + 1.25], 0.24);
  }
  for (const [x, y, end] of HOMES) branchTo(kit, tree, [x, y, end]);
  for (const [at, radius, colour] of CROWN) ball(c, tree, colour, at, radius, 0.82 * radius, radius);
  decorate(kit, tree);
  kit.merge(tree);
}

/** Blossoms on the crown, knots in the bark and moss at its foot. */
function decorate({ c }: JungleKit, tree: Object3D): void {
  const marks = c.group(tree);
  CROWN.forEach(([[x, y, z], radius], lobe) => {
    for (let k = 0; k < 4; k++) {
      const angle = 2.4 * (k + lobe) + 0.5;
      const [out, up] = [0.62 * Math.cos(angle), 0.5 * Math.sin(angle) - 0.05];
      const front = Math.sqrt(1 - out * out - up * up);
      const at: Point = [x + out * radius, y + 0.82 * up * radius, z + front * radius];
      ball(c, marks, BLOSSOMS[(k + lobe) % 3], at, 0.13, 0.13, 0.08);
    }
  });
  for (const [x, y, size] of [
    [0.14, 4.35, 0.13],
    [-0.16, 2.5, 0.17],
    [0.3, 1.95, 0.11],
  ]) {
    const front = TRUNK.z + TRUNK.foot - ((TRUNK.foot - TRUNK.top) * y) / TRUNK.height - 0.45 * x * x;
    ball(c, marks, 0x7a5238, [x, y, front - 0.01], size, 1.25 * size, 0.035, { far: true });
    ball(c, marks, 0xb38761, [x, y, front + 0.015], 0.55 * size, 0.75 * size, 0.03);
  }
  for (const [x, z, size] of [
    [-0.6, -1.98, 0.42],
    [0.66, -2, 0.36],
    [0.1, -1.85, 0.3],
  ])
    ball(c, marks, 0x7fae52, [x, 0.03, z], size, 0.16, 0.2, { far: true });
  withoutShadows(marks);
}

/** A branch whose top lies at a parrot's feet, and whose tip is a little farther out. */
function branchTo(kit: JungleKit, tree: Object3D, [x, y, z]: Point): void {
  const side = Math.sign(x);
  const under = y - 0.08;
  const way: Point[] = [
    [0.25 * side, under - 0.45, TRUNK.z + 0.2],
    [0.55 * x, under - 0.14, 0.45 * z + 0.55 * TRUNK.z + 0.2],
    [x, under, z],
    [x + 0.5 * side, under + 0.1, z + 0.08],
  ];
  kit.branch(tree, way, 0.09, BARK);
  const tip = way[3];
  ball(kit.c, tree, BARK, tip, 0.09);
  for (const turn of [-0.9, 0.2, 1.1]) {
    const leaf = kit.leaf(tree, tip[0] + 0.2 * side, tip[1] + 0.06, tip[2] + 0.18 * turn, 0x74b04e, 0.5);
    withoutShadows(leaf).rotation.set(0.3, side * (Math.PI / 2 - 0.6 * turn), 0, 'YXZ');
  }
}

/** The four boughs with the seats. The group's origin is the fork, so that scaling it lets them grow from there. */
export function seatBoughs(kit: JungleKit, root: Object3D): Group {
  const boughs = kit.c.group(root, ...FORK);
  for (const [x, y, z] of SEATS) {
    const [dx, dy, dz] = [x - FORK[0], y - 0.12 - FORK[1], z - FORK[2]];
    const way: Point[] = [
      [0.1 * dx, 0, 0],
      [0.6 * dx, 0.1 * dy, 0.3 * dz],
      [dx, 0.5 * dy, 0.8 * dz],
      [dx, dy, dz],
    ];
    kit.branch(boughs, way, 0.085, 0xa47a55);
  }
  return kit.merge(boughs);
}

/** A nest of straw and moss. The parrot's feet stand at its origin. */
export function seatPad(kit: JungleKit): Group {
  const { c } = kit;
  const pad = new Group();
  c.cylinder(pad, 0xc79b64, 0, -0.1, 0, 0.4, 0.32, 0.1);
  kit.ring(pad, 0xf0cf8a, [0, -0.03, 0], 0.35, 0.08);
  ball(c, pad, 0x9cc95a, [0, -0.03, 0], 0.32, 0.07, 0.32);
  return withoutShadows(kit.merge(pad));
}
