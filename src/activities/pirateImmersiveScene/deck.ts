// The deck of the child's ship, from the bow to behind the child.

import { Box3, BoxGeometry, type Group, type Mesh, type Object3D } from 'three';
import { ball, type Point, plank, taperedRod } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { SHIP } from './colors';

const PLANKS = { count: 28, first: -3.55, apart: 0.6, depth: 0.56, thickness: 0.24, height: 0.32 };
const POSTS = { count: 14, first: -3, apart: 1.16, foot: -0.1, low: 0.56, high: 1.55 };
const WIDEST = 4.7;
/** Posts from the bow, and rails between them, that may hide a boat. */
const BOW = { posts: 4, rails: 3 };
/** Where the boards of a row meet, as parts of the row's half width. The rows use these in turn. */
const SEAMS = [
  [-0.3, 0.42],
  [-0.74, 0.14],
  [-0.1, 0.7],
];
const DARK = 0x9b714f;

const halfWidth = (z: number) => (z < -0.2 ? 2.2 + 0.73 * (z - PLANKS.first) : WIDEST);
const railSide = (z: number) => (z < 0 ? 2.6 + 0.7 * (z - POSTS.first) : WIDEST);

/** Returns the boxes of what stands at the bow. */
export function makeDeck(stage: ActivityStage, ship: Group): Box3[] {
  ball(stage, ship, SHIP.darkWood, [0, -0.72, 3], WIDEST, 1.1, 9.8);
  for (let plank = 0; plank < PLANKS.count; plank++) makePlank(stage, ship, plank);
  const bow: Object3D[] = [];
  for (const side of SIDES) bow.push(...makeRail(stage, ship, side));
  makeKeg(stage, ship);
  return bow.map(part => new Box3().setFromObject(part, true));
}

function makePlank(stage: ActivityStage, ship: Group, index: number): void {
  const { first, apart, depth, thickness, height } = PLANKS;
  const z = first + apart * index;
  const half = halfWidth(z);
  const colour = [0xcfa16c, SHIP.lightWood, 0xdfb57f][index % 3];
  plank(stage, ship, colour, [0, height, z], [2 * half, thickness, depth]);
  const top = height + thickness / 2;
  for (const seam of SEAMS[index % SEAMS.length]) {
    stage.mesh(ship, DARK, new BoxGeometry(0.016, 0.006, depth - 0.03), seam * half, top, z);
  }
  for (const part of [-0.56, 0, 0.56]) {
    ball(stage, ship, DARK, [part * half, top, z], 0.035, 0.012, 0.035, { far: true });
  }
}

function makeRail(stage: ActivityStage, ship: Group, side: number): Object3D[] {
  const tops: Point[] = [];
  const bow: Mesh[] = [];
  for (let post = 0; post < POSTS.count; post++) {
    const z = POSTS.first + POSTS.apart * post;
    const x = side * railSide(z);
    const top = z >= 5 ? POSTS.high : POSTS.low;
    const parts = [
      taperedRod(stage, ship, SHIP.wood, [x, POSTS.foot, z], [x, top, z], 0.09),
      ball(stage, ship, SHIP.brass, [x, top + 0.1, z], 0.13),
    ];
    if (post < BOW.posts) bow.push(...parts);
    tops.push([x, top, z]);
  }
  tops.slice(1).forEach((to, index) => {
    const from = tops[index];
    const middle = ([x, top, z]: Point): Point => [x, (POSTS.foot + top) / 2, z];
    const parts = [
      taperedRod(stage, ship, SHIP.lightWood, from, to, 0.13),
      taperedRod(stage, ship, SHIP.wood, middle(from), middle(to), 0.06),
    ];
    if (index < BOW.rails) bow.push(...parts);
  });
  return bow;
}

function makeKeg(stage: ActivityStage, ship: Group): void {
  const [x, foot, z] = [-2.65, 0.48, 6.25];
  stage.cylinder(ship, SHIP.wood, x, foot + 0.6, z, 0.46, 0.46, 1.2);
  for (const height of [0.3, 0.9]) stage.cylinder(ship, SHIP.darkWood, x, foot + height, z, 0.49, 0.49, 0.1);
  stage.cylinder(ship, SHIP.lightWood, x, foot + 1.21, z, 0.42, 0.42, 0.05);
}
