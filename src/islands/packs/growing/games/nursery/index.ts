// Dig a hole in the big pot, plant the seed that the leaf tag shows, cover it, water it, and tie the sapling.

import { type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { clamp01 } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { type OrchardWork, orchardWork } from '../../orchardWork';
import { ORCHARD_PALETTE } from '../../props';
import type { OrchardState } from '../../rules';
import { NURSERY, nurserySeed } from './rules';
import {
  blossom,
  leafTag,
  nurseryPot,
  POT_SOIL,
  STEM_TOP,
  sapling,
  seed,
  seedDish,
  soilDish,
  soilHeap,
  stake,
  tie,
  trowel,
  twineRing,
} from './things';
import { wateringCan } from './wateringCan';

const POT = { scale: 1.5, z: -0.4 };
const TAG = { at: [-0.6, 1.4, 0.5], size: 1.15 } as const;
const DISHES = { gap: 1.25, z: 2.2, seed: 0.29 };
/** The seed's scale in the pot, and how much larger it is in its dish, close to the child. */
const SEED = { planted: new Vector3(0.16, 0.11, 0.1), large: 1.7 };
/** How high a seed hops, over the card behind it. */
const OVER_CARD = 1;
const HOLE = {
  top: new Vector3(0, POT.scale * (POT_SOIL.height + POT_SOIL.thick / 2), POT.z),
  bottom: new Vector3(0, 1.67, POT.z),
  /** From here a seed drops into the hole. */
  over: new Vector3(0, 2.15, POT.z),
  /** The seed is hidden once this part of the hole is covered. */
  hides: 0.6,
};
const HEAP = { at: new Vector3(-1.7, 0.22, 0.4), least: 0.5 };
const CLODS = { count: 4, size: 0.075, flights: 3, leap: 1.1 };
/** How long the can must be held, and the part of a hold that only lifts it. */
const WATERING = { seconds: 2.4, lifting: 0.125 };
const STAKE = new Vector3(-0.45, 0, -0.5);
const TIES = { waiting: 2.4, tied: [2.2, 2.9] };
/** The blossoms on the sapling: x, y, z and size. */
const BLOSSOMS = [
  [0.02, 1.72, 0.1, 0.62],
  [0.36, 1.36, 0.16, 0.5],
  [-0.2, 1.2, 0.16, 0.5],
  [0.27, 0.92, 0.18, 0.42],
] as const;
/** The sapling's scale when it comes out of the soil. */
const SPROUT = 0.4;
const SPECK = 0.001;

export default function nurseryWork(
  stage: ActivityStage,
  state: OrchardState,
  previous?: OrchardState,
): OrchardWork {
  const { phase, values, round, done } = state;
  const [dug, covered, watered] = values;
  const work = orchardWork(stage, state);
  const { kit, root, prop, add } = work;
  const kind = nurserySeed(round);

  const pot = prop(root, nurseryPot);
  pot.position.z = POT.z;
  pot.scale.setScalar(POT.scale);
  const fillHole = disc(kit, pot, 0x9a745a, POT_SOIL.hole);
  fillHole([1 - dug, 0, covered][phase] ?? 1);
  const soak = disc(kit, pot, 0x6b4b39, 0.53, 0.003);
  soak(watered);
  const tag = prop(root, leafTag, kind);
  tag.position.set(...TAG.at);
  tag.scale.setScalar(TAG.size);
  work.signs.push(tag);

  const hole = kit.group(pot, 0, POT_SOIL.height, 0);
  const heap = kit.group(root, ...HEAP.at.toArray());
  prop(heap, soilDish).position.y = -HEAP.at.y;
  const mound = prop(heap, soilHeap);
  mound.position.y = -HEAP.at.y;
  // Before the child has dug, no heap lies in the dish. In the end some is left, where the trowel stands.
  const pileUp = (part: number) => {
    mound.visible = phase > NURSERY.dig || part > 0;
    mound.scale.setScalar(HEAP.least + (1 - HEAP.least) * clamp01(part));
  };
  pileUp(dug - covered);
  const tool = prop(phase === NURSERY.dig ? hole : heap, trowel);
  tool.position.set(0.1, 0, 0.1);
  tool.scale.setScalar(phase === NURSERY.dig ? 1 : POT.scale);
  const scoop = (amount: number) => {
    tool.rotation.z = -0.5 + 0.3 * Math.sin(9 * amount);
  };
  scoop(0);
  const clods = Array.from({ length: CLODS.count }, () =>
    kit.sphere(root, ORCHARD_PALETTE.soil, 0, 0, 0, CLODS.size),
  );
  toss(clods, 0, HOLE.top, HEAP.at);

  if (phase === NURSERY.dig) add('soil', hole, 'scrub', { type: 'dig' }, 0.8).room = 0.8;
  if (phase === NURSERY.plant) {
    add('hole', pot, 'target', { type: 'drop', target: 0 }, 0.6);
    for (let i = 0; i < 3; i++) {
      const x = (i - 1) * DISHES.gap;
      prop(root, seedDish, i).position.set(x, 0, DISHES.z);
      const grain = prop(root, seed);
      grain.position.set(x, DISHES.seed, DISHES.z);
      grain.scale.copy(SEED.planted).multiplyScalar(SEED.large);
      // A press on the card means its seed.
      add(`seed-${i}`, grain, 'drag', { type: 'drop', i }, 0.32).room = DISHES.gap / 2;
    }
  }
  const planted = prop(root, seed);
  planted.name = 'orchard-planted-seed';
  planted.position.copy(HOLE.bottom);
  planted.scale.copy(SEED.planted);
  const bury = (part: number) => {
    planted.visible = phase === NURSERY.cover && part < HOLE.hides;
  };
  bury(covered);
  if (phase === NURSERY.cover) {
    add('soil-pile', heap, 'scrub', { type: 'cover' }, 0.5);
    // "Cover the seed": it may as well be rubbed where it lies.
    add('soil-pile-1', hole, 'scrub', { type: 'cover' }, 0.8).room = 0.8;
  }

  const can = wateringCan(work, HOLE.top);
  if (phase === NURSERY.water) {
    add('watering-can', can.body, 'hold', { type: 'water' }, 0.5, WATERING.seconds, WATERING.lifting);
  }

  const pole = prop(root, stake);
  pole.position.copy(STAKE);
  const plant = kit.group(pot, 0, 1, 0);
  if (phase >= NURSERY.tie) prop(plant, sapling, kind);
  if (phase === NURSERY.tie) {
    const twine = prop(root, twineRing);
    twine.position.set(STAKE.x, TIES.waiting, STAKE.z + 0.1);
    add('stake', twine, 'tap', { type: 'stake' }, 0.3).also = [plant, pole];
  }
  const blossoms = done ? tieUp(work, plant) : [];

  return {
    ...work,
    landing: () => ({
      position: HOLE.bottom.clone(),
      scale: SEED.planted.clone(),
      via: [HOLE.over],
      hop: OVER_CARD,
    }),
    preview({ means: { type } }, amount) {
      if (type === 'dig') {
        fillHole(1 - dug - amount);
        pileUp(dug + amount);
        toss(clods, dug + amount < 1 ? amount : 0, HOLE.top, HEAP.at);
        scoop(amount);
      } else if (type === 'cover') {
        fillHole(covered + amount);
        pileUp(1 - covered - amount);
        toss(clods, covered + amount < 1 ? amount : 0, HEAP.at, HOLE.top);
        scoop(amount);
        bury(covered + amount);
      } else if (type === 'water') {
        const level = watered + Math.max(0, amount - WATERING.lifting);
        can.lift(amount / WATERING.lifting);
        can.pour(amount > WATERING.lifting);
        can.gauge(amount > 0 ? level : 0);
        soak(level);
      }
    },
    settle(part) {
      if (previous?.phase === NURSERY.water) can.lift(1 - part);
    },
    perform(part) {
      if (!done) plant.scale.setScalar(SPROUT + (1 - SPROUT) * part);
      for (const flower of blossoms) flower.scale.setScalar(SPECK + (1 - SPECK) * part);
    },
  };
}

/** Adds a disc of soil to the pot. Returns a function that sets its size, from 0 to 1. */
function disc(kit: MeshKit, pot: Object3D, colour: number, radius: number, above = 0) {
  const { height, thick } = POT_SOIL;
  const soil = kit.cylinder(pot, colour, 0, height + above, 0, radius, radius, thick);
  return (part: number) => {
    soil.scale.x = soil.scale.z = Math.max(SPECK, clamp01(part));
  };
}

/** Lets clods of soil fly one after the other while the finger rubs. */
function toss(clods: readonly Object3D[], amount: number, from: Vector3, to: Vector3): void {
  clods.forEach((clod, i) => {
    const part = (CLODS.flights * amount + i / clods.length) % 1;
    clod.visible = amount > 0;
    clod.position.lerpVectors(from, to, part);
    clod.position.y += CLODS.leap * Math.sin(Math.PI * part);
  });
}

/** Ties the sapling to its stake. Returns the blossoms with which it says thank you. */
function tieUp({ root, kit, prop }: OrchardWork, plant: Object3D): Object3D[] {
  for (const y of TIES.tied) {
    const stem = (STEM_TOP[0] * (y - POT.scale)) / STEM_TOP[1];
    prop(root, tie).position.set((STAKE.x + stem) / 2, y, POT.z - 0.05);
  }
  return BLOSSOMS.map(([x, y, z, size]) => {
    const place = kit.group(plant, x, y, z);
    place.scale.setScalar(size);
    return prop(place, blossom);
  });
}
