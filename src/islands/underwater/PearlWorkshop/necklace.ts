// The necklace: a cord with four places for pearls, and the way it takes from the bench to the friend's neck.

import { type Group, Quaternion, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import type { ObjectPose } from '../../../activities/kits/carry';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import type { Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { reefGroup, reefTube } from '../models/shapes';
import { GIFT_SECONDS, type PearlBead } from './rules';

const CREAM = 0xf4e3bb;

const CORD: readonly Point[] = [
  [-1.2, 0.1, -0.2],
  [-0.83, 0, 0.28],
  [-0.3, 0, 0.48],
  [0.3, 0, 0.48],
  [0.83, 0, 0.28],
  [1.2, 0.1, -0.2],
];
/** Closes the necklace round a neck, in place of the two ends that lie on the bench's pegs. */
const ROUND_THE_NECK: readonly Point[] = [
  CORD[1],
  [-0.68, -0.1, -0.12],
  [0, -0.45, -0.45],
  [0.68, -0.1, -0.12],
  CORD[4],
];
const BENCH = new Vector3(0, 2.5, 1.9);
const NECK = new Vector3(0, 3.8, -2.35);
const WORN = new Quaternion().setFromAxisAngle(new Vector3(1, 0, 0), 0.9);
const TRUE_SIZE = new Vector3(1, 1, 1);

export const wearableRestPose = (): ObjectPose => ({
  position: BENCH.clone(),
  quaternion: new Quaternion(),
  scale: TRUE_SIZE.clone(),
});

/** Where the necklace is so many seconds after it was given. `lift` is how high the water lifts the friend now. */
export function wearableGiftPose(start: ObjectPose, seconds: number, lift = 0): ObjectPose {
  const part = ease(seconds / GIFT_SECONDS);
  const neck = NECK.clone().setY(NECK.y + lift);
  return {
    position: start.position.clone().lerp(neck, part),
    quaternion: start.quaternion.clone().slerp(WORN, part),
    scale: start.scale.clone().lerp(TRUE_SIZE, part),
  };
}

export class Necklace {
  readonly root: Group;
  /** The places for the pearls, in the order of threading. */
  readonly slots: readonly Group[];
  private readonly ends: readonly Group[];
  private readonly loop: Group;
  /** For each slot a pearl of every colour and shape; one of them at most is visible. */
  private readonly beads: readonly (readonly Group[])[];

  constructor(stage: ActivityStage, makeBeads: (parent: Group) => readonly Group[]) {
    this.root = reefGroup(stage.root);
    this.root.name = 'wearable-cord';
    const piece = (...points: Point[]) => {
      const group = reefGroup(this.root);
      reefTube(stage, group, CREAM, points, 0.045);
      mergeStaticMeshes(stage, group);
      return group;
    };
    piece(...CORD.slice(1, -1));
    this.ends = [piece(CORD[0], [-1.05, 0.03, 0.09], CORD[1]), piece(CORD[4], [1.05, 0.03, 0.09], CORD[5])];
    this.loop = piece(...ROUND_THE_NECK);
    this.slots = CORD.slice(1, -1).map(place => reefGroup(this.root, ...place));
    this.beads = this.slots.map(makeBeads);
  }

  /** The model of such a pearl in a slot of the cord. */
  bead(slot: number, { color, shape }: PearlBead): Group {
    return this.beads[slot][color * 2 + shape];
  }

  show(threaded: readonly PearlBead[], worn: boolean): void {
    this.loop.visible = worn;
    for (const end of this.ends) end.visible = !worn;
    this.beads.forEach((choice, slot) => {
      const bead = threaded[slot] && this.bead(slot, threaded[slot]);
      for (const model of choice) model.visible = model === bead;
    });
  }
}
