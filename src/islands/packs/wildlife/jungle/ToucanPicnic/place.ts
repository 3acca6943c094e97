// A table high up among the treetops, under two arching branches with lanterns.

import { steps } from '../../../../../activities/guests/steps';
import { ball, type Point, wreath } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { type Glade, groundLevel, type JunglePlace, RIGHT } from '../../environment/place';
import { fern, flowerPot } from '../../environment/plants';
import { bothSides, onSide } from '../../environment/viewpoints';

const { abs, PI, sin } = Math;

const TABLE_TOP = 0.09;
/** The floor's planks. The last one carries the legs of the bench in front. */
const PLANKS = 11;
const EDGE = 0.65 * (PLANKS - 5);
const STAIRS = { steps: 6, width: 1.7, rise: 0.45, run: 0.4 };

/** The branches on the right, on which climbing visitors sit. Those on the left mirror them. */
const BRANCH: readonly Point[] = [
  [4.4, 0.3, -2.7],
  [3.7, 2.9, -3.4],
  [2.4, 3.2, -3],
];
const RAIL: readonly Point[] = [
  [4.3, 1.4, 2.7],
  [4.3, 1.35, 0],
  [4.3, 1.4, -2.7],
];

export const place: JunglePlace = {
  name: 'picnic',
  views: { wide: [0, 5.5, 11.2], tall: [0, 7.6, 17], target: [0, 1.5, 0] },
  near: [0.72, 0.7],
  aloft: true,
  front: 3.5,
  frame: { parrot: { wide: [0.065, 0.45, 0.17], tall: [0.12, 0.235, 0.17] }, butterfly: RIGHT },
  butterflies: [
    [-2.5, 4.8],
    [2.6, 5.6],
  ],
  build: picnicTable,
  visitors: ['chameleon', 'crab'],
  spots(find) {
    for (const side of SIDES) {
      find.branch(onSide(side, BRANCH), 0.13, [0.62, 0.72, 0.82, 0.9], 'chameleon', 1.05);
      find.branch(onSide(side, RAIL), 0.06, [0.3, 0.5, 0.7], 'chameleon', 1);
    }
    // Crabs walk far below the table: beside it and, on phones, beside the stairs.
    const level = groundLevel(place);
    find.crabs(bothSides([6.6, 7, 7.8, 8.6]), steps(-6, -2, 0.8), [0, 0, 1], 0.9, level);
    find.crabs(bothSides(steps(1.5, 2.7, 0.3)), steps(0.4, 4.4, 0.4), [1, 0, 0], 0.6, level);
  },
};

function picnicTable(glade: Glade): void {
  const { root, kit } = glade;
  const { c } = kit;
  for (let plank = 0; plank < PLANKS; plank++) {
    const colour = plank % 2 ? 0x9f784a : 0xb08450;
    kit.plank(root, colour, [0, 0, 0.65 * (plank - 4.5)], [9, 0.18, 0.62], 0.04);
  }
  for (const side of SIDES) {
    for (const z of [-2.8, 2.8]) c.cylinder(root, 0x735133, 4.1 * side, -1.55, z, 0.22, 0.3, 3.1);
    kit.branch(root, onSide(side, BRANCH), 0.13);
    for (const z of [-2.7, 0, 2.7]) c.cylinder(root, 0x7d6043, 4.3 * side, 0.75, z, 0.075, 0.1, 1.5);
    kit.branch(root, onSide(side, RAIL), 0.06, 0x8d6c49);
    for (const [x, y, z, turn] of [
      [2.5, 3.3, -3, 0.9],
      [2.9, 3.35, -3.15, -0.5],
      [3.3, 3.2, -3.25, 0.5],
      [3.7, 2.9, -3.35, 1.4],
    ])
      kit.leaf(root, side * x, y, z, 0x5c8f45, 0.8).rotation.y = side * turn;
    fruitBasket(glade, side);
    lantern(glade, side);
    withoutShadows(flowerPot(glade, [3.6 * side, TABLE_TOP, 1.9], side < 0 ? 0 : 2, 0.9));
  }
  creepers(glade);
  stairs(glade);
  for (const side of SIDES) fern(glade, [3.1 * side, glade.level, 7.1], 2.2, side);
}

/** The stairs that lead from the path up to the table. */
function stairs({ root, kit }: Glade): void {
  const { steps, width, rise, run } = STAIRS;
  const at = (step: number): Point => [0, -rise * step, EDGE + run * step];
  for (let step = 1; step <= steps; step++) {
    const colour = step % 2 ? 0xb98a57 : 0xa97b4b;
    kit.plank(root, colour, at(step), [width, 0.12, 0.46], 0.04);
  }
  for (const side of SIDES) {
    const x = side * (width / 2 + 0.04);
    const beside = (step: number, up: number): Point => {
      const [, y, z] = at(step);
      return [x, y + up, z];
    };
    kit.limb(root, 0x7d5b3a, beside(0.2, -0.12), beside(steps + 0.6, -0.12), 0.08);
    for (const step of [1, steps]) kit.limb(root, 0x7d6043, beside(step, -0.3), beside(step, 0.85), 0.065);
    const rope = [beside(1, 0.8), beside((steps + 1) / 2, 0.6), beside(steps, 0.8)];
    kit.branch(root, rope, 0.035, 0xd9b98a);
  }
}

/** Creepers that hang from the floor's front edge. */
function creepers({ root, kit }: Glade): void {
  for (let k = 0; k < 21; k++) {
    const x = 0.43 * (k - 10);
    if (abs(x) < STAIRS.width / 2 + 0.2) continue;
    const long = 0.5 + 0.22 * sin(2.1 * k);
    const leaf = kit.leaf(
      root,
      x,
      -0.1 - 0.3 * long,
      EDGE + 0.07,
      [0x4f9247, 0x6aa94f, 0x5b9d4a][k % 3],
      long,
    );
    leaf.rotation.set(PI / 2 - 0.2, 0, 0.3 * sin(3 * k));
    withoutShadows(leaf);
    if (k % 4 !== 1) continue;
    const petals = [0xf2a6b8, 0xffd76a, 0xf6f0e0][(k >> 2) % 3];
    wreath(5, 0.08, (dx, dy) =>
      ball(kit.c, root, petals, [x + dx, dy - 0.02, EDGE + 0.17], 0.06, 0.07, 0.03, { far: true }),
    );
    ball(kit.c, root, 0xf0a93c, [x, -0.02, EDGE + 0.2], 0.045);
  }
}

function fruitBasket({ root, kit }: Glade, side: number): void {
  const basket = kit.basket(root, 3.65 * side, TABLE_TOP, -0.6);
  basket.scale.setScalar(0.7);
  const places: Point[] = [
    [0, 0.22, -0.16],
    [0.2, 0.1, 0.14],
    [-0.2, 0.16, 0.14],
  ];
  places.forEach((place, kind) => {
    const fruit = kit.fruit(kind);
    fruit.position.set(...place);
    basket.add(fruit);
  });
}

function lantern({ root, kit }: Glade, side: number): void {
  const { c } = kit;
  const [post, wood] = [4.3 * side, 0x7d6043];
  kit.limb(root, wood, [post, 0.09, -2.7], [post, 3.4, -2.7], 0.1);
  kit.limb(root, wood, [post, 3.4, -2.7], [3.8 * side, 3.3, -2.7], 0.06);
  const hanging = c.group(root, 3.8 * side, 3.3, -2.7);
  hanging.name = 'swinging-lantern';
  kit.limb(hanging, 0x5c4a38, [0, 0, 0], [0, -0.4, 0], 0.02);
  const lamp = c.sphere(hanging, 0xe3bc61, 0, -0.7, 0, 0.2, 0.28, 0.2);
  const glow = c.material(0xe3bc61).clone();
  glow.emissive.set(0xffb347);
  glow.emissiveIntensity = 0.35;
  glow.roughness = 0.8;
  lamp.material = glow;
  hanging.userData.glow = glow;
  c.cone(hanging, 0x6e8057, 0, -0.43, 0, 0.26, 0.2);
  c.cylinder(hanging, 0x6e8057, 0, -0.96, 0, 0.11, 0.09, 0.07);
  withoutShadows(hanging);
}
