// Load the fruit that is wanted, steer the cart by the signs to the stall, and brake.

import { Mesh, MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { SIDES } from '../../../../../world/kit/shapes';
import { type OrchardWork, orchardWork } from '../../orchardWork';
import { FRUIT_HEIGHT, orchardFruit } from '../../props';
import type { OrchardState } from '../../rules';
import { type CartPlace, cartDistance, marketCartRoute } from './cartRoute';
import { MARKET, marketFruit, marketTurns } from './rules';
import {
  arrowSign,
  brakeLever,
  CART,
  customerBasket,
  fruitBasket,
  lean,
  marketCart,
  marketSeller,
  marketStall,
  ORDER,
  roadStones,
  roadsideSign,
  steeringPost,
} from './things';

const FRUIT_SIZE = 0.75;
const BASKET_FLOOR = 0.12;
/** The picture of a fruit where one is still to be loaded. All share it: a slow tablet takes long to load another. */
const THOUGHT = new MeshStandardMaterial({
  vertexColors: true,
  roughness: 0.85,
  transparent: true,
  opacity: 0.45,
});
/** The small picture of that fruit on the cart's front. */
const PICTURE = { size: 0.35, height: 0.96, z: 0.64 };
const SUPPLY = { x: 2.1, z: 0.6, width: 1.1 };
const SIGNS = { x: 2.8, z: -2.4 };
const STALL = { z: -4, counter: new Vector3(0, 1.2, 0.6) };
const SELLER = { y: 0.5, z: -0.95, size: 1.2 };
const STEERING = { z: 3.5, x: 0.7, y: 0.9, fruit: 1.9, size: 0.65 };
const BRAKE = [0, 0.7, 3] as const;
const DRIVE_MS = 1800;

export default function marketWork(
  stage: ActivityStage,
  state: OrchardState,
  previous?: OrchardState,
): OrchardWork {
  const { phase, step, slots, round, done } = state;
  const work = orchardWork(stage, state);
  const { kit, root, prop, add } = work;
  const wanted = marketFruit(round);

  prop(root, roadStones);
  const signs = SIDES.map(side => prop(root, roadsideSign, side));
  signs.forEach((sign, i) => {
    sign.position.set(SIDES[i] * SIGNS.x, 0, SIGNS.z);
  });
  const stall = prop(root, marketStall, round % 2);
  stall.position.z = STALL.z;
  const seller = prop(stall, marketSeller);
  seller.position.set(0, SELLER.y, SELLER.z);
  seller.scale.setScalar(SELLER.size);
  const basket = lean(prop(stall, customerBasket, round % 2));
  basket.position.add(STALL.counter);

  const cart = prop(root, marketCart);
  const wheels = cart.children.filter(({ name }) => name === 'orchard-cart-wheel');
  const stand = ({ position, heading, distance }: CartPlace) => {
    cart.position.copy(position);
    cart.rotation.y = heading;
    for (const wheel of wheels) wheel.rotation.z = -distance / CART.wheel;
  };
  const stop = phase === MARKET.load ? 0 : step;
  stand({ ...marketCartRoute(round, stop, 1), distance: cartDistance(state) });

  slots.forEach((fruit, place) => {
    const seat = kit.group(cart, placeX(place), 0, 0);
    if (fruit >= 0 && !done) {
      const loaded = lay(prop(seat, orchardFruit, fruit), fruit, CART.floor);
      if (phase === MARKET.load) add(`loaded-${place}`, loaded, 'tap', { type: 'unload', i: place }, 0.28);
    }
    if (fruit >= 0 || phase !== MARKET.load) return;
    const kind = wanted[place];
    const picture = prop(seat, orchardFruit, kind);
    picture.position.set(0, PICTURE.height, PICTURE.z);
    picture.scale.setScalar(PICTURE.size);
    const target = lay(kit.group(seat), kind, CART.floor);
    fade(prop(target, orchardFruit, kind));
    add(`load-${place}`, target, 'target', { type: 'drop', target: place }, 0.3);
  });

  if (phase === MARKET.load) {
    SIDES.forEach((side, kind) => {
      const supply = lean(prop(root, fruitBasket, SUPPLY.width, kind));
      supply.position.x = side * SUPPLY.x;
      supply.position.z = SUPPLY.z;
      const fruit = lay(prop(supply, orchardFruit, kind), kind, BASKET_FLOOR);
      add(`fruit-${kind}`, fruit, 'drag', { type: 'drop', i: kind }, 0.4);
    });
  } else if (phase === MARKET.steer) {
    const post = prop(root, steeringPost);
    post.position.z = STEERING.z;
    SIDES.forEach((side, i) => {
      const arrow = prop(post, arrowSign, side);
      arrow.position.set(side * STEERING.x, STEERING.y, 0);
      // The sign at the roadside, to which the cart turns, shows the same arrow.
      add(`steer-${i}`, arrow, 'tap', { type: 'steer', i }, 0.4).also = [signs[i]];
    });
    const sign = prop(post, orchardFruit, marketTurns(round)[step]);
    sign.position.y = STEERING.fruit;
    sign.scale.setScalar(STEERING.size);
    work.signs.push(sign);
  } else if (phase === MARKET.brake) {
    const brake = prop(root, brakeLever);
    brake.position.set(...BRAKE);
    add('brake', brake, 'tap', { type: 'brake' }, 0.5);
  }

  if (done)
    wanted.forEach((kind, place) => {
      lay(prop(basket, orchardFruit, kind), kind, BASKET_FLOOR).position.x = (place - 1) * ORDER.gap;
    });

  return {
    ...work,
    landing: (_, { object }) => ({
      position: object.getWorldPosition(new Vector3()),
      scale: new Vector3().setScalar(FRUIT_SIZE),
    }),
    performMs: DRIVE_MS,
    perform(part) {
      if (!previous || done) return;
      const drive = marketCartRoute(round, step, part, state.mistakes > previous.mistakes);
      stand({ ...drive, distance: cartDistance(previous) + drive.distance });
    },
  };
}

const placeX = (place: number) => (place - 1) * CART.gap;

const fruitHeight = (kind: number, floor: number) => floor + FRUIT_SIZE * FRUIT_HEIGHT[kind];

/** Puts a fruit, or the place for one, on a floor at this height in its parent. */
function lay<T extends Object3D>(fruit: T, kind: number, floor: number): T {
  fruit.position.y = fruitHeight(kind, floor);
  fruit.scale.setScalar(FRUIT_SIZE);
  return fruit;
}

/** Makes a fruit translucent: one is wanted here. */
function fade(fruit: Object3D): void {
  fruit.traverse(part => {
    if (part instanceof Mesh) Object.assign(part, { material: THOUGHT, castShadow: false });
  });
}
