// The bee that hums over the beds, and its way through the air.

import type { Group, Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, tubeAlong } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround } from '../kits/mergeScenery';

const { sin, cos } = Math;

export interface BeePose {
  position: Point;
  velocity: Point;
  /** Turns the bee, which is built looking along x, into its direction of flight. */
  yaw: number;
  pitch: number;
}

/** With calm motion it hovers at one place. */
export function beePath(time: number, calm = false): BeePose {
  const t = calm ? 0.7 : time;
  const position: Point = [3.15 * sin(0.52 * t), 2.8 + 0.24 * sin(0.9 * t), -4.7 + 0.8 * cos(0.52 * t)];
  const [vx, vy, vz] = [3.15 * 0.52 * cos(0.52 * t), 0.24 * 0.9 * cos(0.9 * t), -0.8 * 0.52 * sin(0.52 * t)];
  return {
    position,
    velocity: [vx, vy, vz],
    yaw: Math.atan2(-vz, vx),
    pitch: Math.atan2(vy, Math.hypot(vx, vz)),
  };
}

interface Bee {
  bee: Group;
  beeHead: Object3D;
  beeWings: readonly Object3D[];
}

export function makeBee(stage: ActivityStage): Bee {
  const bee = stage.worldGroup();
  const body = addGroup(bee);
  ball(stage, body, 0xf7c948, [-0.05, 0, 0], 0.33, 0.26, 0.26);
  for (const [x, girth] of [
    [-0.22, 0.232],
    [0, 0.267],
  ]) {
    ball(stage, body, 0x7a5230, [x, 0, 0], 0.055, girth, girth);
  }
  ball(stage, body, 0x7a5230, [-0.38, -0.01, 0], 0.05, 0.035, 0.035);
  const beeHead = addGroup(body, 0.28, 0.04, 0);
  ball(stage, beeHead, 0xfbd96a, [0, 0, 0], 0.19);
  // An eye on each side, large enough to be seen whichever way it flies.
  for (const side of [-1, 1]) {
    ball(stage, beeHead, 0x33291f, [0.1, 0.03, side * 0.13], 0.045, 0.058, 0.04);
    ball(stage, beeHead, 0xffffff, [0.115, 0.055, side * 0.16], 0.018);
    ball(stage, beeHead, 0xf2a07f, [0.12, -0.06, side * 0.12], 0.035);
    const feeler: Point[] = [
      [0.04, 0.16, side * 0.06],
      [0.1, 0.26, side * 0.09],
      [0.18, 0.28, side * 0.1],
    ];
    tubeAlong(stage, beeHead, 0x7a5230, feeler, 0.014, 4, 5);
    ball(stage, beeHead, 0x7a5230, [0.18, 0.28, side * 0.1], 0.032);
  }
  mergeAround(stage, body, [beeHead]);
  const beeWings = [-1, 1].map(side => {
    const wing = addGroup(bee, 0, 0.2, side * 0.06);
    ball(stage, wing, 0xeaf7fb, [-0.08, 0.19, side * 0.2], 0.17, 0.045, 0.28).rotation.x = -side * 0.75;
    return wing;
  });
  return { bee, beeHead, beeWings };
}
