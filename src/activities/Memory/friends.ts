// The six sea friends that hide in the shells. Each has its own colour and outline, and looks at the child.

import { type Group, type Object3D, TorusGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, tubeAlong, wreath } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { FRIEND_COLORS, paler } from './colors';
import { copyOf } from './copies';

const EYE = 0x365b61;
const CHEEK = 0xe98f98;
const TURTLE_SHELL = 0x69ab91;

type Model = (stage: ActivityStage, parent: Object3D, colour: number) => void;

/** The ball on which a face lies: its middle and its three radii. */
interface Head {
  at: Point;
  radii: Point;
}

/** Eyes, cheeks and a smile on the front of a head; `size` is 1 for a head a third as large as the friend. */
function face(stage: ActivityStage, parent: Object3D, { at, radii }: Head, size = 1, y = 0.02): void {
  const onFront = (x: number, height: number): Point => {
    const depth = Math.sqrt(Math.max(0, 1 - (x / radii[0]) ** 2 - (height / radii[1]) ** 2));
    return [at[0] + x, at[1] + height, at[2] + radii[2] * depth];
  };
  for (const side of SIDES) {
    const [x, eyeY, z] = onFront(side * 0.12 * size, y);
    ball(stage, parent, EYE, [x, eyeY, z], 0.05 * size, 0.062 * size, 0.03 * size);
    const glint: Point = [x - 0.014 * size, eyeY + 0.024 * size, z + 0.026 * size];
    ball(stage, parent, 0xffffff, glint, 0.017 * size, 0.017 * size, 0.01 * size, { far: true });
    ball(
      stage,
      parent,
      CHEEK,
      onFront(side * 0.18 * size, y - 0.085 * size),
      0.042 * size,
      0.028 * size,
      0.018,
      { far: true },
    );
  }
  const [x, smileY, z] = onFront(0, y - 0.05 * size);
  const smile = stage.mesh(
    parent,
    EYE,
    new TorusGeometry(0.042 * size, 0.011 * size, 5, 10, Math.PI),
    x,
    smileY,
    z + 0.006,
  );
  smile.rotation.z = Math.PI;
}

const fish: Model = (stage, parent, colour) => {
  const pale = paler(colour);
  const head: Head = { at: [0.05, 0, 0], radii: [0.36, 0.32, 0.24] };
  ball(stage, parent, colour, head.at, ...head.radii);
  for (const side of SIDES) {
    const tail = ball(stage, parent, colour, [-0.42, side * 0.13, 0], 0.2, 0.1, 0.06);
    tail.rotation.z = -side * 0.75;
  }
  ball(stage, parent, pale, [0, 0.32, 0], 0.17, 0.11, 0.05).rotation.z = 0.25;
  ball(stage, parent, pale, [0.02, -0.31, 0.04], 0.12, 0.08, 0.05).rotation.z = -0.25;
  ball(stage, parent, pale, [0.06, -0.15, 0.13], 0.2, 0.12, 0.1);
  face(stage, parent, head, 1.1, 0.06);
};

const octopus: Model = (stage, parent, colour) => {
  const head: Head = { at: [0, 0.12, 0], radii: [0.32, 0.33, 0.27] };
  ball(stage, parent, colour, head.at, ...head.radii);
  for (const step of [-2, -1, 0, 1, 2]) {
    const tip: Point = [0.2 * step, -0.31 + 0.025 * Math.abs(step), 0.2 - 0.03 * Math.abs(step)];
    tubeAlong(
      stage,
      parent,
      colour,
      [[0.1 * step, -0.02, 0.04], [0.15 * step, -0.23, 0.1], tip],
      0.075,
      6,
      7,
    );
    ball(stage, parent, paler(colour, 0.6), tip, 0.082);
  }
  face(stage, parent, head, 1.1, 0.02);
};

const turtle: Model = (stage, parent, colour) => {
  for (const side of SIDES) {
    ball(stage, parent, colour, [side * 0.37, 0.06, 0.03], 0.19, 0.085, 0.07).rotation.z = side * 0.5;
    ball(stage, parent, colour, [side * 0.27, -0.31, 0.03], 0.14, 0.08, 0.07).rotation.z = -side * 0.7;
  }
  ball(stage, parent, TURTLE_SHELL, [0, -0.08, 0], 0.34, 0.29, 0.2);
  ball(stage, parent, paler(colour, 0.55), [0, -0.1, 0.1], 0.24, 0.2, 0.13);
  const head: Head = { at: [0, 0.27, 0.08], radii: [0.21, 0.19, 0.18] };
  ball(stage, parent, colour, head.at, ...head.radii);
  face(stage, parent, head, 0.85, 0.03);
};

const crab: Model = (stage, parent, colour) => {
  const head: Head = { at: [0, -0.06, 0], radii: [0.34, 0.23, 0.21] };
  ball(stage, parent, colour, head.at, ...head.radii);
  for (const side of SIDES) {
    for (const leg of [0, 1, 2]) {
      const foot: Point = [side * (0.47 - 0.1 * leg), -0.22 - 0.06 * leg, 0.05];
      const knee: Point = [side * (0.42 - 0.09 * leg), -0.1 - 0.07 * leg, 0.05];
      tubeAlong(stage, parent, colour, [[side * 0.2, -0.12, 0], knee, foot], 0.032, 5, 6);
    }
    const wrist: Point = [side * 0.4, 0.17, 0.06];
    tubeAlong(stage, parent, colour, [[side * 0.27, 0, 0.02], [side * 0.4, 0.03, 0.05], wrist], 0.05, 5, 6);
    for (const half of SIDES) {
      const claw = ball(stage, parent, colour, [wrist[0] + half * 0.065, 0.27, 0.06], 0.07, 0.125, 0.07);
      claw.rotation.z = -half * 0.25;
      ball(stage, parent, paler(colour, 0.6), [wrist[0] + half * 0.082, 0.365, 0.065], 0.045);
    }
  }
  face(stage, parent, head, 1.05, 0.04);
};

const starfish: Model = (stage, parent, colour) => {
  const head: Head = { at: [0, 0, 0], radii: [0.24, 0.24, 0.16] };
  ball(stage, parent, colour, head.at, ...head.radii);
  wreath(5, 0.25, (x, y) => ball(stage, parent, colour, [x, y, 0], 0.13, 0.22, 0.1));
  wreath(5, 0.36, (x, y) => ball(stage, parent, paler(colour, 0.65), [x, y, 0.075], 0.045, 0.045, 0.025));
  face(stage, parent, head, 1, 0.03);
};

const jellyfish: Model = (stage, parent, colour) => {
  const head: Head = { at: [0, 0.12, 0], radii: [0.35, 0.29, 0.27] };
  ball(stage, parent, colour, head.at, ...head.radii);
  ball(stage, parent, paler(colour, 0.35), [0, -0.02, 0], 0.33, 0.12, 0.25);
  ball(stage, parent, paler(colour, 0.75), [-0.14, 0.29, 0.15], 0.09, 0.045, 0.04).rotation.z = 0.5;
  for (const step of [-2, -1, 0, 1, 2]) {
    const x = 0.125 * step;
    const bend = step % 2 === 0 ? 0.05 : -0.05;
    const way: Point[] = [
      [x, -0.06, 0.04],
      [x + bend, -0.2, 0.06],
      [x, -0.4 + 0.03 * Math.abs(step), 0.05],
    ];
    tubeAlong(stage, parent, paler(colour, 0.3), way, 0.032, 7, 6);
  }
  face(stage, parent, head, 1.1, 0);
};

const MODELS = [fish, octopus, turtle, crab, starfish, jellyfish];

/** A friend of size 1 is about as large as a world unit. */
export function seaFriend(stage: ActivityStage, parent: Object3D, kind: number, size: number): Group {
  const friend = addGroup(parent);
  const model = copyOf(stage, friend, `friend ${kind}`, body =>
    MODELS[kind](stage, body, FRIEND_COLORS[kind]),
  );
  model.scale.setScalar(size);
  return friend;
}
