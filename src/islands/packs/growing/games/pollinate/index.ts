// Carry the bee between two open flowers of one colour: each such pair turns into fruit.

import { type Object3D, Quaternion, Vector3 } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { headingAlong } from '../../../../../activities/hand/flightPose';
import { mergeStaticMeshes } from '../../../../../activities/kits/mergeScenery';
import { rodBetween } from '../../../../../world/kit/drawn';
import { clamp01, ease } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { type OrchardWork, orchardWork } from '../../orchardWork';
import {
  ORCHARD_PALETTE,
  orchardBee,
  orchardFlower,
  orchardFruit,
  orchardTree,
  POLLEN_COLORS,
} from '../../props';
import type { OrchardState } from '../../rules';
import { tulip } from '../../scenery/flowerTrough';
import { BEE, pollenPairs } from './rules';

const TREE = { scale: 1.05, z: -1.5 };
/** x and y of each flower on the tree. The last two are closed buds. */
const POLLINATE_FLOWER_SPOTS = [
  [-1.8, 2.4],
  [-0.6, 3.6],
  [0.6, 3.6],
  [1.8, 2.4],
  [-2.2, 3.5],
  [2.2, 3.5],
] as const;
const FLOWER_Z = -0.7;
const BUD = 0x9dac7a;
const HIVE = { x: -1.55, z: 1.6 };
/** Where the bee sits: on the hive, on a flower (as seen from the flower), and before its first flight. */
const HIVE_TOP = new Vector3(HIVE.x, 2.154, HIVE.z);
const PERCH = new Vector3(0, 0.5, 0.32);
const START = new Vector3(-0.4, 1.4, 2);
const BEE_SIZE = 0.8;
const TULIP = { size: 0.8, colour: 0xe6b661 };

/** When in the show (0 to 1) the bee has turned towards its hive, and when it is there. */
const HOMEWARD = { turned: 0.15, there: 0.85 };
/** When in the show the fruits begin to grow, and when they are ripe. */
const RIPENING = { from: 0.3, to: 0.55 };
const SEED_SIZE = 0.001;

export default function pollinateWork(stage: ActivityStage, state: OrchardState): OrchardWork {
  const { slots, values, round, origin } = state;
  const work = orchardWork(stage, state);
  const { kit, root, prop, add } = work;
  const colours = pollenPairs(round);

  prop(root, orchardTree, TREE.scale).position.z = TREE.z;
  prop(root, hive).position.set(HIVE.x, 0, HIVE.z);
  prop(root, tulips, state.done);
  const stems = kit.group(root);
  const pair: { flower: Object3D; fruit: Object3D }[] = [];
  POLLINATE_FLOWER_SPOTS.forEach(([x, y], i) => {
    rodBetween(kit, stems, ORCHARD_PALETTE.bark, [x, y, FLOWER_Z - 0.04], [0, 2, TREE.z], 0.04);
    const colour = colours[i];
    const isOpen = colour !== undefined;
    const flower = isOpen
      ? prop(root, orchardFlower, POLLEN_COLORS[colour], false, colour)
      : prop(root, orchardFlower, BUD, true);
    flower.position.set(x, y, FLOWER_Z);
    if (slots[i] !== 1) {
      // Who touches the flower under the bee means the bee.
      if (i !== origin)
        add(`flower-${i}`, flower, 'target', { type: 'drop', target: i }, 0.4).seat = () => beePerch(i);
      return;
    }
    flower.visible = false;
    const fruit = prop(root, orchardFruit, colour);
    fruit.position.copy(flower.position);
    if (colour === colours[values[BEE.at]]) pair.push({ flower, fruit });
  });
  mergeStaticMeshes(stage, stems);

  const bee = prop(root, orchardBee);
  bee.position.copy(beePosition(state));
  bee.scale.setScalar(BEE_SIZE);
  if (state.pollen >= 0) {
    for (const side of SIDES) kit.sphere(bee, POLLEN_COLORS[state.pollen], -0.1, -0.18, 0.18 * side, 0.1);
  }
  add('bee', bee, 'drag', { type: 'drop', i: 0 }, 0.4).flies = true;

  return {
    ...work,
    landing: (_, { means }) => ({
      position: beePerch(means.target!),
      scale: new Vector3().setScalar(BEE_SIZE),
    }),
    perform(part) {
      const { turned, there } = HOMEWARD;
      const from = beePerch(values[BEE.at]);
      bee.position.lerpVectors(from, HIVE_TOP, clamp01((part - turned) / (there - turned)));
      const turn = Math.min(ease(part / turned), 1 - ease((part - there) / (1 - there)));
      bee.quaternion.slerpQuaternions(new Quaternion(), headingAlong(from, HIVE_TOP), turn);
      for (const { flower, fruit } of pair) {
        flower.visible = part < RIPENING.from;
        fruit.visible = !flower.visible;
        const ripe = clamp01((part - RIPENING.from) / (RIPENING.to - RIPENING.from));
        fruit.scale.setScalar(SEED_SIZE + (1 - SEED_SIZE) * ripe);
      }
    },
  };
}

function beePosition({ pollen, step, values }: OrchardState): Vector3 {
  if (pollen < 0 && step > 0) return HIVE_TOP;
  return values[BEE.hasFlown] ? beePerch(values[BEE.at]) : START;
}

function beePerch(flower: number): Vector3 {
  const [x, y] = POLLINATE_FLOWER_SPOTS[flower];
  return new Vector3(x, y, FLOWER_Z).add(PERCH);
}

function hive(kit: MeshKit, parent: Object3D): Object3D {
  const group = kit.group(parent);
  group.name = 'orchard-hive';
  for (const x of SIDES) {
    for (const z of SIDES) kit.cylinder(group, 0x8f6d4c, 0.38 * x, 0.13, 0.3 * z, 0.05, 0.06, 0.26);
  }
  kit.box(group, 0xa57547, 0, 0.27, 0.06, 1.14, 0.07, 1, 0.03);
  for (let box = 0; box < 4; box++) {
    const y = 0.47 + 0.345 * box;
    kit.box(group, box % 2 ? 0xeecb7f : 0xe0b55e, 0, y, 0, 0.98, 0.33, 0.82, 0.05);
    if (box > 0) kit.box(group, 0xb98a48, 0, y + 0.02, 0.43, 0.26, 0.055, 0.05, 0.02);
  }
  kit.box(group, 0x74583a, 0, 0.42, 0.41, 0.4, 0.075, 0.03, 0.02);
  kit.box(group, 0x9db38c, 0, 1.72, 0, 1.14, 0.1, 0.98, 0.04);
  kit.box(group, 0x8ba37a, 0, 1.82, 0, 0.98, 0.12, 0.82, 0.05).name = 'orchard-hive-roof';
  return group;
}

/** Tulips on the ground, for the hummingbird to sip at. The open flowers are all on the tree. */
function tulips(kit: MeshKit, parent: Object3D, done: boolean): Object3D {
  const bed = kit.group(parent);
  for (const x of done ? [-1.1, 1.1] : [-1.1, 0, 1.1]) {
    const plant = kit.group(bed, x, 0, 3);
    plant.scale.setScalar(TULIP.size);
    tulip(kit, plant, TULIP.colour);
  }
  return bed;
}
