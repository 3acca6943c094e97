// Models for the orchard's map and games: wheels, pots, fruits, trees, flowers, the bee, the cart. Each function adds
// its model to the parent and returns it.

import { type Group, type Object3D, SphereGeometry, TorusGeometry } from 'three';
import { ball, type Point, rodBetween, turned } from '../../../world/kit/drawn';
import type { MeshKit } from '../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../world/kit/shapes';

export const ORCHARD_PALETTE = {
  wood: 0xa57547,
  bark: 0x926a47,
  cream: 0xf4dfb3,
  leaf: 0x84ae67,
  apple: 0xd96f58,
  pear: 0xd2ba57,
  water: 0x55aaba,
  soil: 0x8f694d,
} as const;

/** The two colours of flowers that the bee carries pollen between. */
export const POLLEN_COLORS = [0xf2a07f, 0xb18ad8] as const;

function named<T extends Object3D>(object: T, name: string): T {
  object.name = name;
  return object;
}

/** A wheel with spokes, upright in the x-y plane. */
export function spokedWheel(
  kit: MeshKit,
  parent: Object3D,
  radius = 0.5,
  colour: number = ORCHARD_PALETTE.wood,
): Group {
  const wheel = kit.group(parent);
  kit.torus(wheel, colour, 0, 0, 0, radius, 0.065);
  kit.cylinder(wheel, ORCHARD_PALETTE.cream, 0, 0, 0, 0.11, 0.11, 0.22).rotation.x = Math.PI / 2;
  for (let i = 0; i < 3; i++) {
    const x = radius * Math.cos((i * Math.PI) / 3);
    const y = radius * Math.sin((i * Math.PI) / 3);
    rodBetween(kit, wheel, colour, [-x, -y, 0], [x, y, 0], 0.035);
  }
  return wheel;
}

/** A wheel for a finger to turn. Its knob shows how far it has been turned. */
export function valveWheel(kit: MeshKit, parent: Object3D, radius: number): Group {
  const wheel = spokedWheel(kit, parent, radius, 0xe0705a);
  ball(kit, wheel, ORCHARD_PALETTE.cream, [0, radius, 0.06], 0.1 + 0.05 * radius);
  return wheel;
}

export function flowerPot(kit: MeshKit, parent: Object3D, filled = true): Group {
  const pot = kit.group(parent);
  turned(kit, pot, 0xc28a63, [
    [0, 0],
    [0.44, 0],
    [0.6, 0.88],
    [0.7, 0.9],
    [0.7, 1.18],
    [0.58, 1.18],
    [0.53, 0.85],
    [0, 0.85],
  ]);
  if (filled) kit.cylinder(pot, ORCHARD_PALETTE.soil, 0, 0.9, 0, 0.53, 0.53, 0.06);
  return pot;
}

/** Kind 0 has one leaf, kind 1 two, and so on. */
export function leafSprig(kit: MeshKit, parent: Object3D, kind: number): Group {
  const sprig = kit.group(parent);
  for (let i = 0; i <= kind; i++) {
    const place = i - kind / 2;
    const leaf = kit.sphere(sprig, ORCHARD_PALETTE.leaf, 0.16 * place, 0, 0, 0.12, 0.25, 0.045);
    leaf.rotation.z = -0.4 * place;
  }
  return sprig;
}

/** How high the middle of a lying apple and of a lying pear is. */
export const FRUIT_HEIGHT = [0.29, 0.3];

/** Variant 0 is a red apple, 1 a pear, 2 an unripe apple. */
export function orchardFruit(kit: MeshKit, parent: Object3D, variant: number): Group {
  const fruit = named(kit.group(parent), 'orchard-fruit');
  if (variant === 1) {
    turned(kit, fruit, ORCHARD_PALETTE.pear, [
      [0, -0.33],
      [0.17, -0.31],
      [0.28, -0.2],
      [0.3, -0.06],
      [0.24, 0.1],
      [0.15, 0.22],
      [0.13, 0.32],
      [0.08, 0.39],
      [0, 0.4],
    ]);
  } else {
    const skin = variant === 2 ? 0x91ac65 : ORCHARD_PALETTE.apple;
    for (const side of SIDES) kit.sphere(fruit, skin, 0.03 * side, 0, 0, 0.27, 0.275, 0.275);
  }
  // A bright spot, where the sun shines on the fruit.
  const glint = { 0: 0xf7a08a, 1: 0xf3e08f, 2: 0xbfd492 }[variant] ?? 0xffffff;
  ball(kit, fruit, glint, variant === 1 ? [-0.13, 0, 0.24] : [-0.13, 0.12, 0.2], 0.055, 0.085, 0.04, {
    far: true,
  });
  const top = variant === 1 ? 0.4 : 0.25;
  named(
    rodBetween(kit, fruit, ORCHARD_PALETTE.bark, [0, top - 0.03, 0], [0.03, top + 0.15, 0], 0.025),
    'orchard-fruit-stem',
  );
  kit.sphere(fruit, ORCHARD_PALETTE.leaf, 0.12, top + 0.08, 0, 0.11, 0.03, 0.06).rotation.z = 0.4;
  return fruit;
}

const LEFT_TIP: Point = [-1.4, 3.35, 0.1];
const RIGHT_TIP: Point = [1.4, 3.5, 0];
const TRUNK_TOP: Point = [0.1, 3.7, 0];
/** Clumps of leaves that stand out from the crown: x, y, z and radius. */
const BOUGHS = [
  [-1.95, 3.45, 0.15, 0.42],
  [-1.3, 3.55, 0.55, 0.48],
  [-1.45, 4.25, 0.1, 0.5],
  [-0.7, 4.05, 0.6, 0.55],
  [-0.4, 4.85, 0, 0.5],
  [0.1, 4.25, 0.65, 0.52],
  [0.65, 4.85, 0.05, 0.46],
  [0.9, 4.05, 0.58, 0.54],
  [1.5, 4.3, 0.1, 0.46],
  [1.45, 3.62, 0.52, 0.46],
  [2, 3.6, 0.1, 0.4],
] as const;
const BOUGH_GREENS = [0x8cc46a, 0x78b45a, 0x9dd07c, 0x68a352] as const;

/** A fruit tree. Its crown is balls of leaves around the tips of the branches. */
export function orchardTree(kit: MeshKit, parent: Object3D, scale = 1, withFruit = false): Group {
  const tree = named(kit.group(parent), 'orchard-branched-tree');
  tree.scale.setScalar(scale);
  const branch = (from: Point, to: Point, radius: number) =>
    named(rodBetween(kit, tree, ORCHARD_PALETTE.bark, from, to, radius), 'orchard-tree-branch');
  branch([0, 0, 0], [0.12, 2.1, 0], 0.26);
  branch([0.12, 2, 0], TRUNK_TOP, 0.17);
  branch([0.1, 1.75, 0], LEFT_TIP, 0.13);
  branch([0.12, 1.95, 0], RIGHT_TIP, 0.13);
  branch([-0.75, 2.6, 0.05], [-0.7, 3.75, 0], 0.07);
  branch([0.8, 2.75, 0], [0.75, 3.95, 0], 0.07);
  for (let i = 0; i < 4; i++) {
    const angle = (i * TAU) / 4 + 0.5;
    rodBetween(
      kit,
      tree,
      ORCHARD_PALETTE.bark,
      [0, 0.25, 0],
      [0.5 * Math.cos(angle), 0, 0.5 * Math.sin(angle)],
      0.1,
    );
  }
  for (const [x, y, z, rx, ry, rz] of [
    [-1.35, 3.6, 0, 0.85, 0.7, 0.75],
    [-0.65, 4.2, -0.1, 0.9, 0.75, 0.8],
    [0.15, 4.55, 0, 0.85, 0.65, 0.75],
    [0.85, 4.2, -0.1, 0.85, 0.75, 0.8],
    [1.4, 3.75, 0, 0.8, 0.7, 0.7],
  ]) {
    const colour = x < 0 ? 0x8fb56c : 0x729a5a;
    const crown = kit.mesh(tree, colour, new SphereGeometry(1, 12, 8), x, y, z);
    named(crown, 'orchard-tree-crown').scale.set(rx, ry, rz);
  }
  BOUGHS.forEach(([x, y, z, size], i) => {
    kit.mesh(tree, BOUGH_GREENS[i % 4], new SphereGeometry(size, 9, 7), x, y, z).scale.y = 0.86;
  });
  if (withFruit)
    for (const { x, y, tip } of [
      { x: -1.4, y: 2.7, tip: LEFT_TIP },
      { x: 1.35, y: 2.9, tip: RIGHT_TIP },
      { x: 0.15, y: 3.4, tip: TRUNK_TOP },
    ]) {
      const z = 0.85;
      const apple = orchardFruit(kit, tree, 0);
      apple.position.set(x, y, z);
      apple.scale.setScalar(0.6);
      const stem = rodBetween(kit, tree, ORCHARD_PALETTE.bark, [x, y + 0.15, z], tip, 0.025);
      named(stem, 'orchard-fruit-attachment');
    }
  return tree;
}

export function orchardBasket(kit: MeshKit, parent: Object3D, width = 1.5): Group {
  const basket = named(kit.group(parent), 'orchard-open-basket');
  const depth = 0.9;
  kit.box(basket, ORCHARD_PALETTE.wood, 0, 0.05, 0, width, 0.1, depth, 0.04);
  for (let slat = 0; slat < 3; slat++) {
    const y = 0.17 + 0.18 * slat;
    const colour = slat % 2 ? 0xc69a66 : 0xb68a58;
    for (const side of SIDES) {
      kit.box(basket, colour, 0, y, (side * depth) / 2, width, 0.15, 0.07, 0.03);
      kit.box(basket, colour, (side * width) / 2, y, 0, 0.07, 0.15, depth, 0.03);
    }
  }
  for (const side of SIDES) {
    const handle = kit.torus(basket, ORCHARD_PALETTE.wood, (side * width) / 2, 0.62, 0, 0.16, 0.035);
    handle.rotation.y = Math.PI / 2;
  }
  return basket;
}

/** An open flower faces +z: five round petals for shape 0, eight narrow ones for any other. */
export function orchardFlower(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  closed = false,
  shape = 0,
): Group {
  const flower = named(kit.group(parent), closed ? 'orchard-closed-bud' : 'orchard-open-flower');
  if (closed) {
    kit.sphere(flower, colour, 0, 0, 0, 0.14, 0.26, 0.14);
    return flower;
  }
  const petals = shape === 0 ? 5 : 8;
  const distance = shape === 0 ? 0.25 : 0.27;
  for (let i = 0; i < petals; i++) {
    const angle = (i * TAU) / petals + TAU / 4;
    const [x, y] = [distance * Math.cos(angle), distance * Math.sin(angle)];
    kit.sphere(flower, colour, x, y, 0, 0.2, shape === 0 ? 0.16 : 0.075, 0.05).rotation.z = angle;
  }
  kit.sphere(flower, shape === 0 ? 0xe9bc50 : 0xf6dc6a, 0, 0, 0.05, 0.13, 0.13, 0.08);
  return flower;
}

/** The bee looks along +x. */
export function orchardBee(kit: MeshKit, parent: Object3D): Group {
  const bee = named(kit.group(parent), 'orchard-bee');
  const dark = 0x665243;
  kit.sphere(bee, 0xe7bc4d, 0, 0, 0, 0.36, 0.23, 0.24);
  for (const x of [-0.14, 0.08]) {
    const around = 0.235 * Math.sqrt(1 - (x / 0.36) ** 2);
    const stripe = kit.mesh(bee, dark, new TorusGeometry(around, 0.035, 6, 20), x, 0, 0);
    stripe.rotation.y = Math.PI / 2;
  }
  kit.sphere(bee, 0x75604e, 0.4, 0.02, 0, 0.17);
  for (const side of SIDES) {
    kit.sphere(bee, 0xfffbef, 0.52, 0.07, 0.08 * side, 0.045);
    kit.sphere(bee, 0x34383d, 0.555, 0.075, 0.085 * side, 0.022);
    rodBetween(kit, bee, dark, [0.45, 0.15, 0.05 * side], [0.58, 0.33, 0.1 * side], 0.013);
    const wing = kit.sphere(bee, 0xe5f4e7, -0.03, 0.27, 0.17 * side, 0.15, 0.02, 0.2);
    named(wing, 'orchard-bee-wing').rotation.x = -0.35 * side;
    for (const x of [-0.15, 0.02, 0.18]) {
      rodBetween(kit, bee, dark, [x, -0.14, 0.12 * side], [x, -0.24, 0.2 * side], 0.018);
      const foot = rodBetween(kit, bee, dark, [x, -0.24, 0.2 * side], [x + 0.03, -0.34, 0.18 * side], 0.015);
      named(foot, side < 0 ? 'orchard-bee-rear-foot' : 'orchard-bee-front-foot');
    }
  }
  return bee;
}

/** The cart rolls along x. Its wheels turn about z. */
export function orchardCart(kit: MeshKit, parent: Object3D, width = 2): { root: Group; wheels: Group[] } {
  const root = named(kit.group(parent), 'orchard-market-cart');
  kit.box(root, 0xb28555, 0, 0.8, 0, width, 0.18, 1.2, 0.05);
  for (const side of SIDES) {
    kit.box(root, 0xc79c68, 0, 0.97, 0.57 * side, width, 0.24, 0.07, 0.03);
    kit.box(root, 0xc79c68, side * (width / 2 - 0.035), 0.97, 0, 0.07, 0.24, 1.14, 0.03);
  }
  const wheels = SIDES.flatMap(end => {
    const x = end * (width / 2 - 0.2);
    rodBetween(kit, root, 0x72604b, [x, 0.46, -0.8], [x, 0.46, 0.8], 0.05);
    kit.box(root, 0x72604b, x, 0.6, 0, 0.12, 0.28, 1, 0.03);
    return SIDES.map(side => {
      const wheel = named(spokedWheel(kit, root, 0.4), 'orchard-cart-wheel');
      wheel.position.set(x, 0.46, 0.76 * side);
      return wheel;
    });
  });
  return { root, wheels };
}
