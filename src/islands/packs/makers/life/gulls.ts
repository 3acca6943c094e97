// Gulls that circle over the canal. With calm motion, four of them sit on the mooring posts.

import type { Object3D } from 'three';
import type { IdleMotion } from '../../../../activities/ambient/idleMotions';
import type { ShapeKit } from '../../../../activities/ambient/shapeKit';
import type { Point } from '../../../../world/kit/drawn';
import { withoutShadows } from '../../../../world/kit/shapes';
import { buildBirdRig, poseBirdRig } from './birds';

const { atan2, cos, max, PI, sign, sin } = Math;

/** The ellipses that the gulls fly, and how fast, in radians a second. */
const GULL_LOOPS = [
  { centre: [-1.6, 4.3, -14], radius: [1.5, 3.2], speed: 0.42 },
  { centre: [1.4, 4.9, -18], radius: [1.7, 3.6], speed: -0.36 },
  { centre: [0, 5.5, -23], radius: [2.2, 4], speed: 0.3 },
  { centre: [-1.2, 4.6, -26], radius: [1.6, 2.6], speed: -0.4 },
  { centre: [1.8, 4.1, -11], radius: [1.2, 2.4], speed: 0.38 },
] as const;
const POSTS: readonly Point[] = [
  [-2.15, 1.53, -13.25],
  [-2.15, 1.53, -10.75],
  [2.15, 1.53, -19.25],
  [2.15, 1.53, -16.75],
];
const COLOURS = {
  body: 0xf4f3ec,
  belly: 0xffffff,
  wing: 0xa9b6bd,
  head: 0xfaf8f0,
  beak: 0xecb34b,
  leg: 0xe3a24f,
  tail: 0xe8e9e4,
};

function gullLoopPose(gull: number, time: number) {
  const { centre, radius, speed } = GULL_LOOPS[gull % GULL_LOOPS.length];
  const angle = speed * time + 1.7 * gull;
  return {
    x: centre[0] + radius[0] * cos(angle),
    y: centre[1] + 0.3 * sin(2 * angle + gull),
    z: centre[2] + radius[1] * sin(angle),
    heading: atan2(-radius[1] * speed * cos(angle), -radius[0] * speed * sin(angle)),
    bank: 0.35 * sign(speed),
  };
}

export function gulls(kit: ShapeKit, world: Object3D): IdleMotion {
  const flock = GULL_LOOPS.map(() => {
    const gull = buildBirdRig(kit, world, COLOURS, 2.3);
    gull.root.scale.setScalar(0.95);
    gull.root.userData.bird = 'gull';
    return { ...gull, root: withoutShadows(gull.root) };
  });
  return {
    update(time) {
      flock.forEach((gull, g) => {
        const { x, y, z, heading, bank } = gullLoopPose(g, time);
        gull.root.visible = true;
        gull.root.position.set(x, y, z);
        gull.root.rotation.set(bank, heading, 0);
        poseBirdRig(gull, 1, 0.75 * sin(11 * time + g) * max(0, sin(0.8 * time + 2 * g)) ** 3 + 0.12);
      });
    },
    rest() {
      flock.forEach((gull, g) => {
        const post = POSTS.at(g);
        gull.root.visible = post !== undefined;
        if (!post) return;
        gull.root.position.set(...post);
        gull.root.rotation.set(0, g % 2 ? PI : 0, 0);
        poseBirdRig(gull, 0, 0);
      });
    },
  };
}
