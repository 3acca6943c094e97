// Twist or pull ripe fruit off the tree, and carry each to the basket that shows its kind.

import { type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../../../activities/kits/mergeScenery';
import { type Point, rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { type OrchardWork, orchardWork } from '../../orchardWork';
import { FRUIT_HEIGHT, ORCHARD_PALETTE, orchardBasket, orchardFruit, orchardTree } from '../../props';
import type { OrchardState } from '../../rules';
import { harvestBaskets } from './rules';

const TREE = { scale: 1.15, z: -1.4 };
/** x and y of each fruit on the tree. The last two are unripe. */
const HARVEST_FRUIT_SPOTS = [
  [-1.65, 2.65],
  [-0.55, 3.45],
  [0.6, 3.45],
  [1.65, 2.65],
  [-2.05, 3.5],
  [2.05, 3.65],
] as const;
const FRUIT_Z = -0.75;
/** How far above its middle an apple, a pear or an unripe apple hangs from its twig. */
const STALKS = [0.39, 0.54, 0.39];
/** How far a fruit swings once it is loose, in radians. */
const SWING = { angle: 0.42, pace: 2.6 };
const BASKET = { x: 1.3, z: 2, width: 1.7, floor: 0.12, gap: 0.7 };

export default function harvestWork(stage: ActivityStage, state: OrchardState): OrchardWork {
  const { slots, values, round } = state;
  const work = orchardWork(stage, state);
  const { kit, root, prop, add } = work;
  const kinds = harvestBaskets(round);

  prop(root, orchardTree, TREE.scale).position.z = TREE.z;
  prop(root, ladder);
  const twigs = kit.group(root);
  const loose: Object3D[] = [];
  HARVEST_FRUIT_SPOTS.forEach(([x, y], i) => {
    if (slots[i] >= 0) return;
    const stalk = STALKS[kinds[i]];
    twig(kit, twigs, x, y + stalk);
    const fruit = prop(kit.group(root, x, y + stalk, FRUIT_Z), orchardFruit, kinds[i]);
    fruit.position.y = -stalk;
    fruit.rotation.y = Math.PI * values[i];
    if (values[i] < 1) {
      add(`fruit-${i}`, fruit, 'turn', { type: 'twist', i }, 0.34).comesOff = true;
      return;
    }
    swing(fruit, SWING.angle);
    loose.push(fruit);
    add(`fruit-${i}`, fruit, 'drag', { type: 'drop', i }, 0.34);
  });
  mergeStaticMeshes(stage, twigs);

  const baskets = SIDES.map((side, kind) => {
    const basket = prop(root, orchardBasket, BASKET.width);
    basket.position.set(side * BASKET.x, 0, BASKET.z);
    const sign = prop(basket, orchardFruit, kind);
    sign.position.set(0, 0.35, 0.49);
    sign.scale.setScalar(0.42);
    slots
      .filter(slot => slot === kind)
      .forEach((_, place) => {
        prop(basket, orchardFruit, kind).position.copy(seat(kind, place));
      });
    add(`basket-${kind}`, basket, 'target', { type: 'drop', target: kind }, 0.65);
    return basket;
  });

  return {
    ...work,
    landing(_, { means, object }) {
      const kind = means.target!;
      const taken = slots.filter(slot => slot === kind).length;
      const position = object.localToWorld(seat(kind, taken));
      return { position, scale: new Vector3(1, 1, 1) };
    },
    preview({ object, gesture, means }, amount) {
      if (gesture !== 'turn') return;
      object.rotation.y = Math.PI * (values[means.i!] + amount);
      swing(object, 0.5 * SWING.angle * Math.min(1, amount));
    },
    idle(time) {
      loose.forEach((fruit, i) => {
        swing(fruit, SWING.angle * Math.cos(SWING.pace * time + i));
      });
    },
    perform(part) {
      for (const basket of baskets) basket.rotation.z = 0.015 * Math.sin(TAU * part);
    },
  };
}

/** Where a fruit lies in its basket. Place 0 is on the left. */
const seat = (kind: number, place: number) =>
  new Vector3((place - 0.5) * BASKET.gap, BASKET.floor + FRUIT_HEIGHT[kind], 0);

function swing({ parent }: Object3D, angle: number): void {
  parent!.rotation.z = angle;
}

/** A twig that ends where a fruit hangs from it. */
function twig(kit: MeshKit, twigs: Object3D, x: number, y: number): void {
  const knot: Point = [0.8 * x, y + 0.32, -1.5];
  rodBetween(kit, twigs, ORCHARD_PALETTE.bark, [0, 2.3, TREE.z], knot, 0.055);
  rodBetween(kit, twigs, ORCHARD_PALETTE.bark, [x, y, FRUIT_Z], knot, 0.035);
}

/** A ladder that leans against the tree from the left. */
function ladder(kit: MeshKit, parent: Object3D): Object3D {
  const group = kit.group(parent, -2.75, 0, -1.3);
  group.rotation.set(-0.16, 0, -0.3, 'YXZ');
  for (const side of SIDES) {
    rodBetween(kit, group, 0xb98d5b, [0.36 * side, 0, 0], [0.28 * side, 3.9, 0], 0.06);
  }
  for (let rung = 0; rung < 6; rung++) {
    const y = 0.45 + 0.6 * rung;
    const half = 0.35 - 0.012 * rung;
    rodBetween(kit, group, 0xcda26c, [-half, y, 0], [half, y, 0], 0.045);
  }
  return group;
}
