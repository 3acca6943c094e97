// A glade with seats for listeners under an arch of boughs, and two woven roosts whose chicks peep out.

import { type Group, Vector3 } from 'three';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { type Glade, type JunglePlace, RIGHT } from '../../environment/place';
import { flowerPot } from '../../environment/plants';
import { onSide, UP } from '../../environment/viewpoints';

const { PI, cos, sin } = Math;
const WOOD = 0x806246;
/** How far aside the roosts hang: beside their posts, where no bough hides the chicks. */
const ROOST = 5.5;

/** The bough on the right. The one on the left mirrors it. */
const BOUGH: readonly Point[] = [
  [4.2, 0, -3.8],
  [4, 3.4, -3.8],
  [2.5, 5, -4.2],
  [0.8, 5.3, -4.4],
];

export const place: JunglePlace = {
  name: 'choir',
  views: { wide: [0, 4.2, 12.1], tall: [0, 6.8, 18], target: [0, 2, -0.2] },
  near: [0.66, 0.75],
  front: 7,
  flowerBeds: true,
  // No parrot looks in, since the game is full of them.
  frame: { slothBranch: { wide: [0.08, 0.27, 0.17], tall: [0.88, 0.2, 0.2] }, butterfly: RIGHT },
  butterflies: [
    [-2.5, 8.3],
    [2.6, 9.1],
  ],
  build: choirGlade,
  visitors: ['chameleon', 'sloth'],
  spots(find) {
    for (const side of SIDES) {
      const bough = onSide(side, BOUGH);
      find.branch(bough, 0.24, [0.68, 0.76, 0.84, 0.92], 'sloth', 1.1);
      find.branch(bough, 0.24, [0.12, 0.2, 0.28], 'chameleon', 1.15);
    }
    for (const y of [1.1, 1.5]) find.cling(new Vector3(0, y, -1.85 - (0.49 * y) / 5.6), UP, 0.02, 1.1);
  },
};

function choirGlade(glade: Glade): void {
  const { root, kit, level } = glade;
  for (const side of SIDES) {
    kit.branch(root, onSide(side, BOUGH), 0.24, 0x77593d);
    ball(kit.c, root, 0x77593d, [0.8 * side, 5.3, -4.4], 0.24);
    for (let k = 0; k < 6; k++) {
      const [x, y] = [3.7 - 0.5 * k, 4 + 0.42 * k - 0.035 * k * k];
      const leaf = kit.leaf(root, side * x, y, -4 - 0.08 * k, k % 2 ? 0x4f8a48 : 0x6d9c4c, 1.05);
      leaf.rotation.set(0.5, side * (0.8 + 0.5 * k), 0, 'YXZ');
    }
    kit.limb(root, WOOD, [4.7 * side, level, -5.8], [4.7 * side, 3.7, -5.8], 0.12);
    kit.limb(root, WOOD, [4.6 * side, 3.6, -5.8], [ROOST * side, 3.5, -5.8], 0.07);
    roost(glade, side);
    flowerPot(glade, [3.8 * side, level, 0.7], side < 0 ? 0 : 1, 0.85);
  }
  garland(glade);
  for (let k = 0; k < 6; k++) seat(glade, k);
  danceFloor(glade);
}

const FLOOR = { z: 1.1, radius: 3.3, stones: 22 };
const STONES = [0xd8cdb0, 0xc9b896, 0xe2d8c0];
/** The colours of petals that have fallen from the parrots' tree. */
const PETALS = [0xf2a3b3, 0xfff3d6, 0xf0b24a];

/** Trodden earth within a ring of stones, where the listeners may dance. */
function danceFloor({ root, kit, level }: Glade): void {
  const { c } = kit;
  const floor = c.group(root, 0, level, FLOOR.z);
  const { radius, stones } = FLOOR;
  c.cylinder(floor, 0x9f8f58, 0, 0.01, 0, radius, radius, 0.02);
  c.cylinder(floor, 0xaf9f68, 0, 0.02, 0, 0.72 * radius, 0.72 * radius, 0.02);
  for (let k = 0; k < stones; k++) {
    const angle = (2 * PI * (k + 0.2 * sin(5 * k))) / stones;
    const at: Point = [radius * cos(angle), 0.02, radius * sin(angle)];
    const stone = ball(c, floor, STONES[k % 3], at, 0.3 + 0.05 * sin(3 * k), 0.09, 0.22, { far: true });
    stone.rotation.y = PI / 2 - angle;
  }
  for (let k = 0; k < 16; k++) {
    const [angle, out] = [2.4 * k, radius * Math.sqrt((k + 0.5) / 18)];
    const at: Point = [out * cos(angle), 0.035, out * sin(angle)];
    ball(c, floor, PETALS[k % 3], at, 0.11, 0.02, 0.07, { far: true }).rotation.y = k;
  }
  withoutShadows(floor);
}

/** A garland where the two boughs meet. */
function garland({ root, kit }: Glade): void {
  const vine: Point[] = [
    [-1.3, 5.25, -4.35],
    [-0.5, 5, -4.35],
    [0.5, 5, -4.35],
    [1.3, 5.25, -4.35],
  ];
  tubeAlong(kit.c, root, 0x4d7f3f, vine, 0.06, 14, 6);
  for (let k = 0; k < 9; k++) {
    const x = 0.27 * (k - 4);
    const y = 4.98 + 0.17 * x * x;
    const leaf = ball(kit.c, root, k % 2 ? 0x4f8a48 : 0x78a850, [x, y, -4.28], 0.13, 0.26, 0.06);
    leaf.rotation.z = (k % 2 ? 0.7 : -0.7) + 0.2 * x;
    if (k % 2) ball(kit.c, root, [0xf0b24a, 0xe98aa0][(k >> 1) % 2], [x, y - 0.12, -4.15], 0.13, 0.13, 0.09);
  }
}

function roost({ root, kit }: Glade, side: number): void {
  const { c } = kit;
  const roost = c.group(root, ROOST * side, 2.4, -5.8);
  ball(c, roost, 0xa38351, [0, 0.3, 0], 0.55, 0.6, 0.46);
  for (let band = 0; band < 4; band++) {
    const radius = 0.55 * Math.sqrt(1 - ((0.3 * (band - 1.5)) / 0.6) ** 2);
    const ring = kit.ring(roost, 0xba9a63, [0, 0.3 + 0.3 * (band - 1.5), 0], radius, 0.03);
    withoutShadows(ring).scale.y = 0.84;
  }
  ball(c, roost, 0x4e5140, [0, 0.3, 0.3], 0.28, 0.3, 0.19);
  c.cone(roost, 0x76915a, 0, 0.95, 0, 0.72, 0.5);
  kit.limb(roost, WOOD, [0, -0.06, 0.35], [0, -0.08, 0.78], 0.03);
  chick(roost, kit);
}

function chick(roost: Group, { c }: Glade['kit']): void {
  const chick = c.group(roost, 0, 0.3, 0.2);
  chick.name = 'woven-roost-chick';
  ball(c, chick, 0xf0cf6a, [0, 0, 0.1], 0.2);
  c.cone(chick, 0xe08f3c, 0, -0.03, 0.33, 0.06, 0.13).rotation.x = PI / 2;
  for (const side of SIDES) ball(c, chick, 0x2e404c, [0.09 * side, 0.05, 0.27], 0.035);
  for (const lean of [-0.3, 0.3]) ball(c, chick, 0xf0cf6a, [lean * 0.1, 0.22, 0.08], 0.02, 0.07, 0.02);
}

function seat({ root, kit, level }: Glade, index: number): void {
  const { c } = kit;
  const angle = ((27 + 25.2 * index) * PI) / 180;
  const radius = 0.55 + 0.13 * ((index * 0.4) % 1);
  const stump = c.group(root, 5.6 * cos(angle), level, -2 - 4.9 * sin(angle));
  stump.name = 'glade-seat';
  c.cylinder(stump, 0x7b5d40, 0, 0.26, 0, radius, radius + 0.05, 0.52);
  c.cylinder(stump, 0xd0ae78, 0, 0.525, 0, radius - 0.07, radius - 0.07, 0.03);
  for (const ring of [0.3, 0.6])
    withoutShadows(kit.ring(stump, 0xb08d5c, [0, 0.541, 0], ring * radius, 0.012));
}
