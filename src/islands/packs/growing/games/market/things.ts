// The models of the market square: the cart, the fruit baskets, the road with its signs, the stall and the brake.

import type { Object3D } from 'three';
import { ball, plank, rodBetween } from '../../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { ORCHARD_PALETTE, orchardBasket, orchardCart, orchardFruit } from '../../props';
import { orchardNeighbour } from '../../scenery/neighbour';
import { marketFruit } from './rules';

const { wood, cream, apple, pear } = ORCHARD_PALETTE;
/** The colours of the signs to the left, with an apple, and to the right, with a pear. */
const TURN_COLOURS = [apple, pear];
const PAINT = 0x6fb3aa;
const RED = 0xc47c65;
const CLOTH = 0xdcebe2;
const AWNING = { colours: [0xf2d7a3, 0xb8c98c], strips: 6, width: 0.62, front: 4.2, back: 4.6 };

/** The cart's width, where the fruits lie in it, and the radius of its wheels. */
export const CART = { width: 2.7, gap: 0.81, floor: 0.89, wheel: 0.4 };

export function marketCart(kit: MeshKit, parent: Object3D): Object3D {
  const { root } = orchardCart(kit, parent, CART.width);
  // A light cloth, so that apples and pears stand out.
  kit.box(root, CLOTH, 0, CART.floor, 0, CART.width - 0.14, 0.02, 1.07, 0.01);
  kit.box(root, CLOTH, 0, 0.98, -0.52, CART.width - 0.14, 0.2, 0.03, 0.01);
  for (const side of SIDES) {
    kit.box(root, PAINT, 0, 0.78, 0.62 * side, CART.width - 0.1, 0.13, 0.05, 0.02);
    for (let i = -5; i <= 5; i++) ball(kit, root, cream, [0.24 * i, 0.78, 0.65 * side], 0.035);
  }
  return root;
}

/** How far a basket leans towards the child, and how much its middle is lifted then. */
const LEAN = { angle: 0.36, lift: 0.16 };

/** A basket with two fruits that never run out. */
export function fruitBasket(kit: MeshKit, parent: Object3D, width: number, fruit: number): Object3D {
  const basket = basketOnFeet(kit, parent, width);
  for (const x of [-0.3, 0.3]) {
    const one = orchardFruit(kit, basket, fruit);
    one.position.set(x, 0.4, -0.2);
    one.rotation.set(0.2, 2 * x, x);
    one.scale.setScalar(0.75);
  }
  return basket;
}

/** The customer's basket, and how far apart three fruits are in it and on its card. */
export const ORDER = { width: 1.8, gap: 0.52 };
const CARD = { y: 0.33, z: 0.51, width: 1.62, height: 0.56, fruit: 0.68 };

/** The customer's basket. The card on its front shows the fruit that the child is asked to load. */
export function customerBasket(kit: MeshKit, parent: Object3D, round: number): Object3D {
  const basket = basketOnFeet(kit, parent, ORDER.width);
  kit.box(basket, cream, 0, CARD.y, CARD.z, CARD.width, CARD.height, 0.05, 0.05);
  marketFruit(round).forEach((kind, place) => {
    const picture = orchardFruit(kit, basket, kind);
    picture.position.set((place - 1) * ORDER.gap, CARD.y - 0.03, CARD.z + 0.05);
    picture.scale.set(CARD.fruit, CARD.fruit, CARD.fruit * 0.4);
  });
  return basket;
}

function basketOnFeet(kit: MeshKit, parent: Object3D, width: number): Object3D {
  const basket = orchardBasket(kit, parent, width);
  for (const side of SIDES) kit.box(basket, wood, (side * width) / 2.6, -0.1, -0.34, 0.1, 0.3, 0.1, 0.02);
  return basket;
}

export function lean(basket: Object3D): Object3D {
  basket.position.y += LEAN.lift;
  basket.rotation.x = LEAN.angle;
  return basket;
}

/** An arrow to the left (-1) or to the right (1). */
export function arrowSign(kit: MeshKit, parent: Object3D, direction = -1): Object3D {
  const sign = kit.group(parent);
  kit.box(sign, TURN_COLOURS[direction < 0 ? 0 : 1], 0, 0, -0.02, 0.9, 0.75, 0.1, 0.08);
  kit.box(sign, wood, 0, 0, 0, 0.8, 0.65, 0.16, 0.06);
  kit.box(sign, cream, -0.12 * direction, 0, 0.09, 0.32, 0.13, 0.06, 0.03);
  const head = kit.cone(sign, cream, 0.17 * direction, 0, 0.09, 0.2, 0.27);
  head.rotation.z = (-direction * Math.PI) / 2;
  head.scale.z = 0.35;
  return sign;
}

/** A sign at the roadside, with the apple for left or the pear for right. */
export function roadsideSign(_: MeshKit, parent: Object3D, direction: number): Object3D {
  const kit = createMeshKit({ far: true });
  const sign = kit.group(parent);
  sign.name = 'orchard-roadside-sign';
  const fruit = direction < 0 ? 0 : 1;
  kit.cylinder(sign, wood, 0, 0.65, -0.05, 0.07, 0.085, 1.3);
  arrowSign(kit, sign, direction).position.y = 1.3;
  const top = orchardFruit(kit, sign, fruit);
  top.position.y = 1.82;
  top.scale.setScalar(0.45);
  for (const x of [-0.27, 0.27, 0]) {
    const fallen = orchardFruit(kit, sign, fruit);
    fallen.position.set(x, 0.26, x === 0 ? 0.6 : 0.3);
    fallen.rotation.set(0.1, 5 * x, x);
    fallen.scale.setScalar(0.9);
  }
  return sign;
}

/** Two tracks that part, and meet again in front of the stall. */
export function roadStones(kit: MeshKit, parent: Object3D): Object3D {
  const road = kit.group(parent);
  for (const side of SIDES) {
    for (let i = 0; i <= 6; i++) {
      const x = 1.3 * Math.sin((i * Math.PI) / 6);
      const stone = kit.cylinder(road, 0xc6ae82, side * x, 0.008, 2 - 0.65 * i, 0.36, 0.4, 0.09);
      stone.scale.set(1 + 0.08 * Math.sin(4 * i), 1, 0.66);
      stone.castShadow = false;
    }
  }
  return road;
}

/** The post with the two arrows, and the board over them that shows the fruit to follow. */
export function steeringPost(kit: MeshKit, parent: Object3D): Object3D {
  const post = kit.group(parent);
  for (const side of SIDES) kit.cylinder(post, wood, 0.7 * side, 0.3, -0.06, 0.06, 0.07, 0.6);
  kit.cylinder(post, wood, 0, 0.75, -0.08, 0.06, 0.07, 1.5);
  const { PI } = Math;
  for (const [colour, radius, z] of [
    [PAINT, 0.5, -0.1],
    [cream, 0.44, -0.07],
  ]) {
    kit.cylinder(post, colour, 0, 1.92, z, radius, radius, 0.08).rotation.x = PI / 2;
  }
  return post;
}

/** The brake's lever. Its origin is where a hand would hold it. */
export function brakeLever(kit: MeshKit, parent: Object3D): Object3D {
  const brake = kit.group(parent);
  kit.box(brake, wood, 0, -0.6, 0, 0.9, 0.2, 0.6, 0.06);
  kit.box(brake, PAINT, 0, -0.47, 0, 0.62, 0.1, 0.42, 0.04);
  rodBetween(kit, brake, 0x72604b, [0, -0.5, 0], [0, 0.1, 0], 0.07);
  rodBetween(kit, brake, RED, [-0.34, 0.14, 0], [0.34, 0.14, 0], 0.13);
  for (const side of SIDES) ball(kit, brake, RED, [0.34 * side, 0.14, 0], 0.14);
  return brake;
}

/** The neighbour who sells behind the counter. */
export function marketSeller(_: MeshKit, parent: Object3D): Object3D {
  return orchardNeighbour(createMeshKit({ far: true }), parent, 0xd98f79);
}

/** The stall, with the fruit of the day on its sign. */
export function marketStall(_: MeshKit, parent: Object3D, fruit: number): Object3D {
  const kit = createMeshKit({ far: true });
  const stall = kit.group(parent);
  stall.name = 'orchard-market-stall';
  for (const side of SIDES) {
    for (const z of [-0.75, 1]) {
      kit.cylinder(stall, 0xb98d5b, 1.72 * side, 2.15, z, 0.06, 0.07, 4.3);
    }
  }
  plank(kit, stall, 0xc9a06a, [0, 1.14, 0.6], [3.7, 0.12, 1.2], 0.05);
  for (let i = 0; i < 9; i++) {
    const colour = i % 2 ? 0x83b8ae : 0xf0e2c0;
    plank(kit, stall, colour, [0.38 * (i - 4), 0.55, 1.06], [0.37, 1.08, 0.07]);
  }
  for (const side of SIDES) plank(kit, stall, wood, [1.7 * side, 0.55, 0.6], [0.08, 1.08, 0.9]);
  awning(kit, stall);
  rodBetween(kit, stall, wood, [-1.72, 2.75, 1], [-2.5, 2.75, 1], 0.04);
  const sign = kit.group(stall, -2.25, 2.2, 1);
  for (const side of SIDES) rodBetween(kit, sign, wood, [0.2 * side, 0.3, 0], [0.2 * side, 0.55, 0], 0.018);
  kit.cylinder(sign, wood, 0, 0, 0, 0.42, 0.42, 0.08).rotation.x = Math.PI / 2;
  kit.cylinder(sign, cream, 0, 0, 0.03, 0.36, 0.36, 0.08).rotation.x = Math.PI / 2;
  const picture = orchardFruit(kit, sign, fruit);
  picture.position.set(0, -0.03, 0.12);
  picture.scale.set(0.75, 0.75, 0.3);
  return stall;
}

function awning(kit: MeshKit, stall: Object3D): void {
  const { colours, strips, width, front, back } = AWNING;
  const [near, far] = [1.5, -0.9];
  const slope = Math.atan2(back - front, near - far);
  for (let i = 0; i < strips; i++) {
    const x = width * (i - (strips - 1) / 2);
    const colour = colours[i % 2];
    const middle = [x, (front + back) / 2, (near + far) / 2] as const;
    const strip = plank(kit, stall, colour, middle, [width, 0.07, Math.hypot(back - front, near - far)]);
    strip.rotation.x = slope;
    ball(kit, stall, colour, [x, front - 0.02, near], width / 2, 0.22, 0.035, { far: true });
  }
}
