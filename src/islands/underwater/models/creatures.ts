// The animals that play along on the reef. Fish and seahorse look along +x, the others along +z.

import { CatmullRomCurve3, type Group, type Mesh, type Object3D, TubeGeometry, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { critterEye } from '../../../activities/critters/shapes';
import { mergeAround, mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, type Point, ring, tubeAlong, twigAlong } from '../../../world/kit/drawn';
import { allNamed } from '../../../world/kit/objectsNamed';
import { SIDES } from '../../../world/kit/shapes';
import { cartoonEyes, reefGroup, reefTube } from './shapes';

const { PI, sin, sqrt } = Math;

export function fishModel(
  stage: ActivityStage,
  parent: Object3D,
  colour = 0xe7b967,
  { far = false } = {},
): Group {
  const fish = reefGroup(parent);
  const part = (to: Object3D, tint: number, at: Point, rx: number, ry = rx, rz = rx) =>
    ball(stage, to, tint, at, rx, ry, rz, { far });
  part(fish, colour, [0, 0, 0], 0.55, 0.3, 0.25);
  part(fish, BELLY, [0.05, -0.055, 0], 0.47, 0.255, 0.235);
  const tail = reefGroup(fish, -0.48, 0, 0);
  for (const side of SIDES) {
    part(tail, colour, [-0.2, 0.13 * side, 0], 0.25, 0.11, 0.05).rotation.z = -0.65 * side;
    const fin = part(fish, colour, [-0.02, -0.1, 0.25 * side], 0.17, 0.09, 0.03);
    fin.rotation.set(0.5 * side, 0.5 * side, 0.5);
    part(fish, 0xfffae5, [0.3, 0.07, 0.175 * side], 0.105, 0.105, 0.075);
    part(fish, 0x253d50, [0.315, 0.075, 0.225 * side], 0.06, 0.065, 0.035);
    part(fish, 0xffffff, [0.335, 0.1, 0.255 * side], 0.018);
  }
  part(fish, colour, [-0.06, 0.25, 0], 0.26, 0.14, 0.06).rotation.z = 0.12;
  fish.userData.tail = tail;
  return mergeAround(stage, fish, [tail]);
}

export function wagTail(fish: Object3D, angle: number): void {
  fish.userData.tail.rotation.y = angle;
}

/** Kind 0 is a fish, 1 a crab, 2 a seahorse. */
export function seaCreature(stage: ActivityStage, parent: Object3D, kind: number): Group {
  if (kind === 0) return fishModel(stage, parent, 0xe9bb79);
  const creature = reefGroup(parent);
  if (kind === 1) makeCrab(stage, creature);
  else makeSeahorse(stage, creature);
  return mergeAround(stage, creature, allNamed(creature));
}

function makeCrab(stage: ActivityStage, crab: Group): void {
  const [shell, leg] = [0xdc5a3c, 0xb9472f];
  ball(stage, crab, shell, [0, 0.16, 0], 0.38, 0.2, 0.3);
  for (const side of SIDES) {
    for (const k of [-1, 0, 1]) {
      const points: Point[] = [
        [0.2 * side, 0.12, 0.2 * k],
        [0.48 * side, 0.08, 0.25 * k],
        [0.55 * side, 0, 0.3 * k],
      ];
      reefTube(stage, crab, leg, points, 0.035, { steps: 8, sides: 6 });
    }
    const claw = reefGroup(crab, 0.45 * side, 0.3, 0.24);
    claw.rotation.z = -0.2 * side;
    ball(stage, claw, shell, [0, 0, 0], 0.13, 0.11, 0.1);
    for (const finger of SIDES) {
      const points: Point[] = [
        [0.06 * finger, 0, 0],
        [0.15 * finger, 0.14, 0],
        [0.05 * finger, 0.3, 0],
      ];
      twigAlong(stage, claw, shell, points, 0.08);
    }
    ball(stage, crab, 0xf7e8c9, [0.13 * side, 0.36, 0.19], 0.065).name = 'crab-eye';
    ball(stage, crab, 0x34505c, [0.13 * side, 0.36, 0.24], 0.03);
  }
}

function makeSeahorse(stage: ActivityStage, horse: Group): void {
  const [skin, fin] = [0xc2a5d4, 0xddc6e3];
  const spine: Point[] = [
    [0.12, -0.35, 0],
    [-0.17, -0.24, 0],
    [-0.16, 0, 0],
    [0.12, 0.23, 0],
    [0.02, 0.55, 0],
  ];
  reefTube(stage, horse, skin, spine, 0.13);
  ball(stage, horse, skin, [0.07, 0.55, 0], 0.19, 0.21, 0.15);
  stage.cylinder(horse, skin, 0.27, 0.52, 0, 0.065, 0.09, 0.3).rotation.z = PI / 2;
  cartoonEyes(stage, horse, 0.1, 0.6, 0.12, true);
  ball(stage, horse, fin, [-0.2, 0.2, 0], 0.11, 0.22, 0.06);
}

export function turtleModel(stage: ActivityStage, parent: Object3D, colour = 0x75b8a2): Group {
  const turtle = reefGroup(parent);
  ball(stage, turtle, colour, [0, 0.2, 0], 0.6, 0.2, 0.5);
  ball(stage, turtle, BELLY, [0, 0.15, 0.02], 0.5, 0.2, 0.44);
  ball(stage, turtle, 0x4d8979, [0, 0.3, -0.03], 0.54, 0.33, 0.45);
  ring(stage, turtle, 0xfff1cf, [0, 0.26, -0.03], 0.53, 0.075);
  for (const [x, z, size] of SCUTES) {
    const y = 0.3 + 0.335 * sqrt(1 - (x / 0.54) ** 2 - (z / 0.45) ** 2);
    const scute = ball(stage, turtle, 0x74ad8b, [x, y - 0.012, z - 0.03], size, 0.03, size);
    scute.rotation.set(1.1 * z, 0, -1.1 * x);
  }
  const head = reefGroup(turtle, 0, 0.27, 0.68);
  makeTurtleFace(stage, head, colour);
  const flippers = SIDES.flatMap(side =>
    [-0.3, 0.35].map(z => ball(stage, turtle, colour, [0.55 * side, 0.2, z], 0.28, 0.09, 0.17)),
  );
  Object.assign(turtle.userData, { head, flippers });
  return mergeAround(stage, turtle, [head, ...flippers]);
}

/** Angles in radians. A turtle that swims upright has to look down to see the child. */
export function turnHead(turtle: Object3D, down: number, aside = 0): void {
  turtle.userData.head.rotation.set(down, aside, 0);
}

const BELLY = 0xf3e2ae;
/** The plates on a turtle's back: x, z and size. */
const SCUTES = [
  [0, 0, 0.17],
  [0, 0.25, 0.1],
  [0, -0.26, 0.1],
  [0.27, 0.12, 0.11],
  [-0.27, 0.12, 0.11],
  [0.27, -0.14, 0.11],
  [-0.27, -0.14, 0.11],
] as const;

function makeTurtleFace(stage: ActivityStage, head: Group, colour: number): void {
  ball(stage, head, colour, [0, 0, 0], 0.34, 0.28, 0.29);
  for (const side of SIDES) {
    const eye = critterEye(stage, head, 0.16 * side, 0.05, 0.225, 0.085, 0xfffae5, 0x253d50);
    eye.rotation.y = 0.45 * side;
    ball(stage, head, 0xf2a596, [0.24 * side, -0.07, 0.19], 0.055, 0.04, 0.03);
  }
  const smile: Point[] = [-0.09, -0.045, 0, 0.045, 0.09].map(x => [x, -0.1 + 4 * x * x, 0.275 - 1.5 * x * x]);
  tubeAlong(stage, head, 0x3d6b5c, smile, 0.014, 8, 5);
}

/** Front and back flippers beat in turn, both sides mirrored. A model without flippers keeps still. */
export function paddleFlippers(turtle: Object3D, time: number, phase = 0, speed = 1): void {
  for (const flipper of (turtle.userData.flippers ?? []) as Mesh[]) {
    const side = flipper.position.x < 0 ? -1 : 1;
    const beat = 1.6 * time * speed + phase + (flipper.position.z > 0 ? PI : 0);
    flipper.rotation.set(0, side * 0.12 * sin(beat + 1), side * 0.18 * sin(beat));
  }
}

export interface OctopusParts {
  root: Group;
  /** The first points along +x, the third to -z; turning one about its z axis lifts it. */
  arms: Group[];
  /** Squash them, and the octopus blinks. */
  eyes: Group[];
}

const ARM_CURVE = new CatmullRomCurve3([
  new Vector3(0, 0.25, 0),
  new Vector3(0.55, 0.14, 0),
  new Vector3(0.97, 0.16, 0.2),
  new Vector3(1.22, 0.3, 0.38),
]);
const ARM = { steps: 28, sides: 10, radius: 0.2 };

export function octopusModel(stage: ActivityStage, parent: Object3D, colour = 0xbc8bbc): OctopusParts {
  const root = reefGroup(parent);
  ball(stage, root, colour, [0, 0.7, 0], 0.65, 0.75, 0.55);
  const eyes = makeOctopusFace(stage, root);
  const arms = Array.from({ length: 8 }, (_, index) => {
    const arm = reefGroup(root);
    arm.rotation.order = 'YXZ';
    arm.rotation.y = (index * PI) / 4;
    makeArm(stage, arm, colour);
    return arm;
  });
  for (const arm of arms) mergeStaticMeshes(stage, arm);
  mergeStaticMeshes(stage, root, [...arms, ...eyes]);
  return { root, arms, eyes };
}

/** Freckles on an octopus's head: x, y and size. */
const FRECKLES = [
  [-0.3, 1.16, 0.075],
  [-0.16, 1.27, 0.05],
  [0.33, 1.12, 0.06],
] as const;

function makeOctopusFace(stage: ActivityStage, root: Group): Group[] {
  const front = (x: number, y: number) => 0.55 * sqrt(1 - (x / 0.65) ** 2 - ((y - 0.7) / 0.75) ** 2);
  for (const [x, y, size] of FRECKLES) {
    ball(stage, root, 0xd9b0d6, [x, y, front(x, y) - 0.01], size, size, 0.03).rotation.x = -0.7;
  }
  const smile: Point[] = [-0.12, -0.06, 0, 0.06, 0.12].map(x => {
    const y = 0.55 + 4 * x * x;
    return [x, y, front(x, y) + 0.005];
  });
  reefTube(stage, root, 0x8d6b98, smile, 0.02, { steps: 10, sides: 6 });
  return SIDES.map(side => {
    ball(stage, root, 0xe98fa6, [0.33 * side, 0.64, front(0.33, 0.64) - 0.01], 0.08, 0.05, 0.035);
    const eye = critterEye(stage, root, 0.2 * side, 0.82, front(0.2, 0.82) - 0.02, 0.145, 0xfffae5, 0x253d50);
    eye.rotation.y = 0.15 * side;
    mergeStaticMeshes(stage, eye);
    return eye;
  });
}

function makeArm(stage: ActivityStage, arm: Group, colour: number): void {
  const geometry = new TubeGeometry(ARM_CURVE, ARM.steps, ARM.radius, ARM.sides);
  const { position } = geometry.attributes;
  const point = new Vector3();
  const axis = new Vector3();
  for (let ring = 0; ring <= ARM.steps; ring++) {
    const part = ring / ARM.steps;
    ARM_CURVE.getPointAt(part, axis);
    for (let side = 0; side <= ARM.sides; side++) {
      const index = ring * (ARM.sides + 1) + side;
      point.fromBufferAttribute(position, index).sub(axis);
      point.multiplyScalar(1 - 0.87 * part ** 1.4).add(axis);
      position.setXYZ(index, point.x, point.y, point.z);
    }
  }
  geometry.computeVertexNormals();
  stage.mesh(arm, colour, geometry);
  const { x, y, z } = ARM_CURVE.getPointAt(1);
  ball(stage, arm, colour, [x, y, z], 0.027);
  [0.36, 0.49, 0.62, 0.75].forEach((part, index) => {
    const at = ARM_CURVE.getPointAt(part);
    const radius = 0.05 - 0.006 * index;
    ball(stage, arm, 0xe3bad6, [at.x, at.y - 0.13 + 0.024 * index, at.z], radius, 0.013, radius);
  });
}
