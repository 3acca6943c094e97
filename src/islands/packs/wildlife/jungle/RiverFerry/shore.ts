// Things in and along the river: two jetties, the bell, a sign for each branch, the fallen tree, and the reeds between
// the branches.

import { CylinderGeometry, type Group, type Object3D } from 'three';
import { ball, type Point, tubeAlong, turned } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const { PI, abs, sin } = Math;

const WOOD = [0xb98d5e, 0xab7f52, 0xc2986a];
const PILE = 0x6f5339;
/** The height on which friends stand. */
export const JETTY_TOP = 0.54;

interface Jetty {
  middle: readonly [x: number, z: number];
  width: number;
  length: number;
}

/** The near jetty and the far one, which begins where the raft's bow comes to rest. */
const JETTIES: readonly Jetty[] = [
  { middle: [-3.1, 1.6], width: 2.9, length: 4.2 },
  { middle: [0, -10.65], width: 5.5, length: 2 },
];
const BOARDS = 7;
/** A step on the jetty, so that the friends in the back row are seen over those in front. */
export const STEP = { x: -3.1, z: 0.75, height: 0.34 };
/** The pile that carries the bell and, after the trip, the "again" token. */
export const BELL_PILE: Point = [1.85, 0.3, 2.7];
/** The fallen tree reaches from the bank to the reeds, so that it blocks one branch. */
const LOG = { x: 2.75, y: 0.12, z: -3.95, length: 2.5, radius: 0.27 };
const REEDS = { z: -5.6, reach: 2.6 };

export function jetties(root: Object3D, kit: JungleKit): void {
  const wood = kit.c.group(root);
  for (const { middle, width, length } of JETTIES) {
    const [x, z] = middle;
    const deep = length / BOARDS;
    for (let k = 0; k < BOARDS; k++) {
      const at: Point = [x, JETTY_TOP - 0.1, z + (k - (BOARDS - 1) / 2) * deep];
      kit.plank(wood, WOOD[k % 3], at, [width + 0.05 * sin(5 * k), 0.2, deep - 0.03], 0.04);
    }
    for (const side of SIDES)
      for (const end of SIDES) {
        const [pileX, pileZ] = [x + side * (width / 2 - 0.12), z + end * (length / 2 - 0.15)];
        kit.limb(wood, PILE, [pileX, -0.3, pileZ], [pileX, JETTY_TOP + 0.22, pileZ], 0.11);
        kit.limb(wood, 0xe6cb94, [pileX, JETTY_TOP + 0.08, pileZ], [pileX, JETTY_TOP + 0.16, pileZ], 0.13);
      }
  }
  const { x, z, height } = STEP;
  for (let k = 0; k < 3; k++)
    kit.plank(wood, WOOD[(k + 1) % 3], [x, JETTY_TOP + height - 0.06, z + 0.27 * (k - 1)], [2.1, 0.12, 0.25]);
  for (const side of SIDES)
    kit.plank(wood, PILE, [x + 0.85 * side, JETTY_TOP + height / 2 - 0.06, z], [0.12, height, 0.7]);
  goal(wood, kit, [0, JETTY_TOP, -11.2]);
  kit.merge(wood);
}

/** A pole with a crown of leaves, which marks the end of the trip. */
function goal(parent: Object3D, kit: JungleKit, [x, y, z]: Point): void {
  kit.limb(parent, 0xd9683f, [x, y, z], [x, y + 1.9, z], 0.07);
  for (const stripe of [0.5, 1, 1.5])
    kit.limb(parent, 0xfff1d0, [x, y + stripe, z], [x, y + stripe + 0.2, z], 0.075);
  for (let k = 0; k < 5; k++) {
    const leaf = kit.leaf(parent, x, y + 1.95, z, k % 2 ? 0x5d9a48 : 0x7fb556, 0.95);
    leaf.rotation.set(0.3, 1.256 * k, 0, 'YXZ');
    leaf.translateZ(0.5);
  }
  ball(kit.c, parent, 0xf2c14e, [x, y + 2, z], 0.14);
}

/** The bell hangs under a small roof, and swings about its own origin. */
export function makeBell(root: Object3D, kit: JungleKit): { stand: Group; bell: Group } {
  const [x, y, z] = BELL_PILE;
  const pile = kit.c.group(root, x + 0.08, 0, z);
  kit.limb(pile, PILE, [0, -0.4, 0], [0, y - 0.04, 0], 0.36);
  kit.limb(pile, 0xe2bd85, [0, y - 0.05, 0], [0, y, 0], 0.34);
  kit.merge(pile);
  const stand = kit.c.group(root, x, y, z);
  const bell = kit.c.group(stand, 0, 1.2, 0);
  kit.limb(stand, 0x8a5a35, [-0.42, 1.23, 0], [0.42, 1.23, 0], 0.05);
  for (const side of SIDES) {
    const post: Point[] = [
      [0.05 + 0.25 * side, -0.05, 0],
      [0.5 * side, 0.4, 0],
      [0.48 * side, 1.2, 0],
    ];
    kit.branch(stand, post, 0.06, 0x8a5a35);
    const roof = kit.plank(stand, 0xd9683f, [0.3 * side, 1.34, 0], [0.74, 0.07, 0.5], 0.03);
    roof.rotation.z = -0.5 * side;
  }
  const wall = [
    [0.2, -0.5],
    [0.33, -0.66],
    [0.38, -0.66],
    [0.37, -0.6],
    [0.29, -0.5],
    [0.25, -0.34],
    [0.22, -0.13],
    [0.13, -0.03],
    [0, 0],
  ] as const;
  turned(kit.c, bell, 0xf2bb3d, wall, 20);
  kit.limb(bell, 0xd9683f, [0, -0.36, 0], [0, -0.42, 0], 0.285);
  ball(kit.c, bell, 0x9b6a2c, [0, -0.7, 0], 0.1);
  kit.merge(bell);
  kit.merge(stand, [bell]);
  return { stand, bell };
}

/** An arrow on a post in the water, for the left (-1) or the right branch (1). */
export function makeSign(root: Object3D, kit: JungleKit, side: number): Group {
  const sign = kit.c.group(root, 2.8 * side, 1, -3.7);
  const board = kit.c.group(sign);
  kit.plank(board, 0xf2bb3d, [-0.16 * side, 0, 0.06], [0.62, 0.3, 0.08], 0.03);
  const tip = new CylinderGeometry(0.36, 0.36, 0.08, 3).rotateX(PI / 2).rotateZ((side * PI) / 2);
  kit.c.mesh(board, 0xf2bb3d, tip, 0.3 * side, 0, 0.06);
  kit.plank(board, 0xfff4d8, [-0.12 * side, 0, 0.1], [0.5, 0.08, 0.03], 0.01);
  // The post leans out of the raft's way.
  kit.limb(sign, 0x8a5a35, [0.5 * side, -1.2, 0.7], [0.1 * side, 0.3, -0.3], 0.06);
  return kit.merge(sign);
}

/** A tree that fell from the bank into one branch of the river. */
export function makeLog(root: Object3D, kit: JungleKit): Group {
  const log = kit.c.group(root);
  const { length, radius } = LOG;
  kit.limb(log, 0x7d5a3c, [-length / 2, 0, 0], [length / 2, 0, 0], radius);
  kit.limb(log, 0xe2bd85, [length / 2, 0, 0], [length / 2 + 0.02, 0, 0], 0.85 * radius);
  kit.limb(log, 0xc99d64, [length / 2, 0, 0], [length / 2 + 0.03, 0, 0], 0.4 * radius);
  kit.limb(log, 0x7d5a3c, [0.2, 0.1, 0], [0.45, 0.62, 0.12], 0.09);
  for (const [k, turn] of [-0.5, 0.5, 1.6].entries()) {
    const leaf = kit.leaf(log, 0.45, 0.66, 0.12, k % 2 ? 0x5d9a48 : 0x7fb556, 0.6);
    leaf.rotation.y = turn;
    leaf.translateZ(0.25);
  }
  for (const x of [-0.9, -0.3, 0.75]) ball(kit.c, log, 0x6d9647, [x, 0.2, 0.05], 0.24, 0.12, 0.2);
  ball(kit.c, log, 0xa9d3c4, [0.1, -0.1, 0.05], 1.35, 0.03, 0.42, { far: true });
  return kit.merge(log);
}

export function layLog(log: Object3D, branch: number): void {
  const side = 2 * branch - 1;
  log.position.set(LOG.x * side, LOG.y, LOG.z);
  log.rotation.y = side > 0 ? PI - 0.12 : 0.12;
}

/** The reeds between the branches, which lean away from a raft that passes. */
export class Reeds {
  private readonly stems: Group;

  constructor(root: Object3D, kit: JungleKit) {
    const bar = kit.c.group(root, 0, 0, REEDS.z);
    ball(kit.c, bar, 0xc9b184, [0, 0.01, 0], 0.5, 0.05, 1, { far: true });
    ball(kit.c, bar, 0x79c4bd, [0, 0, 0], 0.62, 0.035, 1.15, { far: true });
    withoutShadows(kit.merge(bar));
    this.stems = kit.c.group(root, 0, 0, REEDS.z);
    for (let k = 0; k < 13; k++) {
      const [x, z] = [0.22 * sin(2.4 * k), 0.075 * (k - 6)];
      const height = 0.75 + 0.3 * abs(sin(3 * k));
      const blade: Point[] = [
        [x, 0, z],
        [1.3 * x, 0.6 * height, z],
        [2 * x, height, z + 0.06],
      ];
      tubeAlong(kit.c, this.stems, k % 2 ? 0x6d9a45 : 0x86b556, blade, 0.025, 4, 5);
      if (k % 3 === 0) ball(kit.c, this.stems, 0x8a5a35, [2 * x, height, z + 0.06], 0.055, 0.16, 0.055);
    }
    withoutShadows(kit.merge(this.stems));
  }

  draw(raft: Object3D, age: number): void {
    const { x, z } = raft.position;
    const near = Math.max(0, 1 - abs(z - REEDS.z) / REEDS.reach);
    this.stems.rotation.z = 0.05 * sin(0.9 * age) + Math.sign(x) * near * Math.min(1, abs(x)) * 1.1;
  }
}
