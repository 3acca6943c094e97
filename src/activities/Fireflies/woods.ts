// The trees of the grove, and the low branches where owls land.

import type { Group, Object3D } from 'three';
import { SphereGeometry, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, taperedRod } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import { sharedShape } from '../../world/kit/sharedShape';
import type { ActivityStage } from '../ActivityStage';

const { cos, sin } = Math;
const BARK = [0x8b6653, 0x705245];
const RIDGE = 0x997561;
const DARK_LEAVES = [0x31554b, 0x3c6858, 0x4e7660];
const LIGHT_LEAVES = [0x598774, 0x6b947a, 0x46745f];
/** The lighter leaves on top of a cluster: how far to the side and up, and how wide, as parts of its size. */
const PUFFS = [
  [0.44, 0.5, 0.58],
  [-0.46, 0.4, 0.54],
] as const;
const PERCH = 0x7a5848;
const TWIST = 2.4;
/** The farther away a tree is, the fewer segments its balls of leaves have. */
const FINENESS = [
  { from: -5, parts: [20, 12] },
  { from: -25, parts: [12, 8] },
  { from: Number.NEGATIVE_INFINITY, parts: [10, 6] },
] as const;
const SHADOWS_TO = -25;

/** Each tree's x, z and height. `PERCHES` names its trees by their x and z. */
const NEAR_TREES = [
  [-9, 1, 13],
  [10, -1, 15],
  [-10, -15, 15],
  [11, -22, 17],
  [-7, -29, 19],
  [8, -37, 18],
] as const;
const FAR_TREES = 8;
/** The branches for owls: on which tree, how high, in which direction (in degrees) and how thick. */
const PERCHES = [
  { tree: [-9, 1], height: 4.8, angle: 95, thickness: 0.15 },
  { tree: [10, -1], height: 5.2, angle: 83.5, thickness: 0.16 },
  { tree: [-7, -29], height: 7, angle: 102, thickness: 0.2 },
] as const;
const PERCH_REACH = { from: 0.3, to: 2.1, rise: 0.12, seat: 0.72 };

export function woods(stage: ActivityStage, parent: Object3D): void {
  NEAR_TREES.forEach(([x, z, height], index) => {
    tree(stage, parent, x, z, height, index);
  });
  for (let k = 0; k < FAR_TREES; k++) {
    const x = (k % 2 ? 1 : -1) * (15 + 5 * (k % 3));
    tree(stage, parent, x, -30 - 11 * Math.floor(k / 2), 14 + 3 * (k % 3), k + NEAR_TREES.length);
  }
}

function tree(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  z: number,
  height: number,
  index: number,
): void {
  const group = addGroup(parent, x, 0, z);
  const bark = BARK[index % 2];
  const thick = 0.045 * height;
  const top = 0.78 * height;
  taperedRod(stage, group, bark, [0, -0.1, 0], [0, top, 0], thick, 0.4 * thick);
  for (let ridge = 0; ridge < 4; ridge++) {
    const angle = index + 0.9 + ridge * 1.55;
    const point = (reach: number, y: number): Point => [reach * cos(angle), y, reach * sin(angle)];
    taperedRod(stage, group, RIDGE, point(0.93 * thick, 0.1), point(0.62 * thick, 0.5 * height), 0.07, 0.04);
  }
  for (let root = 0; root < 5; root++) {
    const angle = index + root * 1.27;
    const end: Point = [2.5 * thick * cos(angle), -0.1, 2.5 * thick * sin(angle)];
    const start: Point = [0.4 * thick * cos(angle), 1.5 * thick, 0.4 * thick * sin(angle)];
    taperedRod(stage, group, bark, start, end, 0.5 * thick, 0.16 * thick);
  }
  for (let bough = 0; bough < 5; bough++) {
    const angle = index * 1.3 + bough * TWIST;
    const start = (0.44 + 0.06 * bough) * height;
    const reach = (0.2 - 0.022 * bough) * height;
    const end: Point = [reach * cos(angle), start + 0.11 * height, reach * sin(angle)];
    const twig: Point = [
      reach * 0.8 * cos(angle + 0.9),
      end[1] + 0.045 * height,
      reach * 0.8 * sin(angle + 0.9),
    ];
    taperedRod(stage, group, bark, [0, start, 0], end, 0.018 * height, 0.009 * height);
    taperedRod(stage, group, bark, [0.5 * end[0], start + 0.055 * height, 0.5 * end[2]], twig, 0.01 * height);
    leaves(stage, group, end, (0.125 - 0.004 * bough) * height, index + bough);
    leaves(stage, group, twig, (0.1 - 0.004 * bough) * height, index + bough + 1);
  }
  // The shadows of far branches would look like hands.
  if (z <= SHADOWS_TO) withoutShadows(group);
}

function leaves(stage: ActivityStage, tree: Group, [x, y, z]: Point, size: number, index: number): void {
  const { z: depth } = tree.position;
  const fineness = FINENESS.find(({ from }) => depth >= from)!;
  const cluster = (colour: number, at: Point, width: number, height: number) => {
    const ball = stage.mesh(tree, colour, sharedShape(SphereGeometry, 1, ...fineness.parts), ...at);
    ball.scale.set(width, height, width);
    ball.rotation.y = index;
    return ball;
  };
  cluster(DARK_LEAVES[index % 3], [x, y, z], size, 0.76 * size);
  const turn = 2.1 * index;
  for (const [side, up, width] of PUFFS) {
    const at: Point = [x + side * size * cos(turn), y + up * size, z + size * (0.3 + 0.2 * side * sin(turn))];
    cluster(
      LIGHT_LEAVES[(index + (side > 0 ? 0 : 1)) % 3],
      at,
      width * size,
      0.86 * width * size,
    ).castShadow = false;
  }
}

/** Leaves at a branch's end, which lie flat so that an owl has room. */
function sprig(stage: ActivityStage, parent: Object3D, [x, y, z]: Point, turn: number, size: number): void {
  for (const [index, side] of [0, 0.9, -0.9].entries()) {
    const angle = turn + side;
    const reach = 2.2 * size;
    const at: Point = [x + reach * cos(angle), y - 0.3 * size, z + reach * sin(angle)];
    const blade = ball(stage, parent, LIGHT_LEAVES[index], at, 3 * size, 0.5 * size, 1.4 * size);
    blade.rotation.set(0, -angle, -0.25, 'YXZ');
  }
}

/** Returns where an owl's feet stand. */
export function perchBranches(stage: ActivityStage, parent: Object3D): Vector3[] {
  return PERCHES.map(({ tree: [x, z], height, angle, thickness }) => {
    const turn = (angle * Math.PI) / 180;
    const along = (reach: number, y: number): Point => [x + reach * cos(turn), y, z + reach * sin(turn)];
    const { from, to, rise, seat } = PERCH_REACH;
    const [start, end] = [along(from, height), along(to, height + rise)];
    taperedRod(stage, parent, PERCH, start, end, 1.3 * thickness, thickness);
    sprig(stage, parent, end, turn, thickness);
    const feet = new Vector3(...start).lerp(new Vector3(...end), seat);
    return feet.setY(feet.y + 1.12 * thickness);
  });
}
