// A boat with a target on its deck. It is built facing +x; its target always faces the child.

import { ExtrudeGeometry, type Group, MathUtils, type Object3D, Shape } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, plank, ring, taperedRod } from '../../world/kit/drawn';
import { indexedGeometry, makeUnpickable, SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround } from '../kits/mergeScenery';
import type { BoatPosition } from '../pirateSailing';
import { SHIP } from './colors';

const { PI, sin, cos } = Math;
const { lerp } = MathUtils;

/** The hull's cross-sections from stern to bow: x, half width, gunwale height, keel height. */
const SECTIONS = [
  [-1.85, 0.42, 0.98, -0.15],
  [-1.55, 0.72, 0.9, -0.4],
  [-0.85, 0.88, 0.8, -0.52],
  [0.35, 0.88, 0.8, -0.5],
  [1.3, 0.66, 0.98, -0.27],
  [1.95, 0.035, 1.24, 0.38],
] as const;
export const STERN = SECTIONS[0][0];
export const BOW = SECTIONS[SECTIONS.length - 1][0];
const SECTION_POINTS = 11;

const TARGET = { height: 1.62, z: 0.12 };
/** A target that was hit lies on the deck, clear of the mast. */
const LYING = { x: 0.22, height: 0.9, tilt: 1.35 };
const TIP_SPEED = 12;
const WAKE = 0xc8eeea;

export interface BoatArt {
  root: Group;
  target: Group;
  flag: Group;
  wake: Group;
  /** The middle of the target, as the child sees it. */
  center: Object3D;
}

export function makeBoat(stage: ActivityStage, colour: number): BoatArt {
  const root = stage.worldGroup();
  stage.mesh(root, colour, hullGeometry());
  makeFittings(stage, root);
  makeRigging(stage, root, colour);
  const target = addGroup(root, 0, TARGET.height, TARGET.z);
  makeBullseye(stage, target, colour);
  const flag = addGroup(root, 1.35, 0.9, 0);
  taperedRod(stage, flag, SHIP.wood, [0, 0, 0], [0, 1.15, 0], 0.045);
  plank(stage, flag, SHIP.brass, [0.31, 0.92, 0], [0.62, 0.4, 0.05], 0.02);
  ball(stage, flag, SHIP.cream, [0.31, 0.92, 0], 0.11, 0.11, 0.05);
  const wake = addGroup(root, 0, -0.08, 0);
  for (let wave = 0; wave < 4; wave++) {
    const size = 0.26 + 0.12 * wave;
    ball(stage, wake, WAKE, [-1.9 - 0.4 * wave, 0, 0], 0.3, 0.02, size);
  }
  makeUnpickable(withoutShadows(wake));
  const center = addGroup(root, 0, TARGET.height, 0.37);
  mergeAround(stage, root, [target, flag, wake]);
  flag.visible = false;
  return { root, target, flag, wake, center };
}

function hullGeometry() {
  const positions: number[] = [];
  const indices: number[] = [];
  for (const [x, halfWidth, gunwale, keel] of SECTIONS) {
    for (let point = 0; point < SECTION_POINTS; point++) {
      const angle = (PI * point) / (SECTION_POINTS - 1);
      positions.push(x, gunwale - (gunwale - keel) * sin(angle), halfWidth * cos(angle));
    }
  }
  const last = SECTIONS.length - 1;
  for (let section = 0; section < last; section++) {
    for (let point = 0; point < SECTION_POINTS - 1; point++) {
      const a = section * SECTION_POINTS + point;
      const b = a + SECTION_POINTS;
      indices.push(a, a + 1, b, a + 1, b + 1, b);
    }
  }
  for (let point = 1; point < SECTION_POINTS - 1; point++) {
    const bow = last * SECTION_POINTS;
    indices.push(0, point + 1, point, bow, bow + point, bow + point + 1);
  }
  return indexedGeometry(positions, indices);
}

function makeFittings(stage: ActivityStage, root: Group): void {
  plank(stage, root, SHIP.wood, [-0.1, 0.66, 0], [2.9, 0.08, 1.3]);
  for (const x of [-1.05, 0.85]) plank(stage, root, SHIP.lightWood, [x, 0.78, 0], [0.26, 0.08, 1.4]);
  const rail = (from: Point, to: Point) => taperedRod(stage, root, SHIP.cream, from, to, 0.055);
  for (const side of SIDES) {
    SECTIONS.slice(1).forEach(([x, halfWidth, gunwale], index) => {
      const [lastX, lastWidth, lastGunwale] = SECTIONS[index];
      rail([lastX, lastGunwale, side * lastWidth], [x, gunwale, side * halfWidth]);
    });
  }
  const [stern, halfWidth, gunwale] = SECTIONS[0];
  rail([stern, gunwale, -halfWidth], [stern, gunwale, halfWidth]);
  plank(stage, root, SHIP.darkWood, [-1.95, 0.2, 0], [0.2, 0.95, 0.08]);
  for (const side of SIDES) {
    for (const x of [-0.55, 0.25]) {
      const rim = ring(stage, root, SHIP.cream, [x, 0.36, side * 0.85], 0.13, 0.045);
      rim.rotation.x = side * 0.3;
      ball(stage, root, 0x5f8f9b, [x, 0.36, side * 0.84], 0.12, 0.12, 0.03).rotation.x = side * 0.3;
    }
  }
}

function makeRigging(stage: ActivityStage, root: Group, colour: number): void {
  const mast = { x: -0.62, foot: 0.66, top: 3.31 };
  taperedRod(stage, root, SHIP.wood, [mast.x, mast.foot, -0.06], [mast.x, mast.top, -0.06], 0.055);
  taperedRod(stage, root, SHIP.wood, [mast.x, 1.02, -0.06], [1.28, 1.12, -0.06], 0.04);
  const sail = new Shape();
  sail.moveTo(0.06, 0);
  sail.quadraticCurveTo(1, 0.02, 1.8, 0.1);
  sail.quadraticCurveTo(1.25, 1.35, 0.06, 2.05);
  sail.closePath();
  const cloth = { depth: 0.03, bevelSize: 0.02, bevelThickness: 0.01, bevelSegments: 1, curveSegments: 8 };
  stage.mesh(root, SHIP.cream, new ExtrudeGeometry(sail, cloth), mast.x, 1.1, -0.075);
  const pennant = new Shape();
  pennant.moveTo(0, 0.17);
  pennant.lineTo(-0.72, 0);
  pennant.lineTo(0, -0.17);
  pennant.closePath();
  stage.mesh(root, colour, new ExtrudeGeometry(pennant, cloth), mast.x, mast.top - 0.17, -0.075);
}

function makeBullseye(stage: ActivityStage, target: Group, colour: number): void {
  const disc = (paint: number, radius: number, z: number) => {
    stage.cylinder(target, paint, 0, 0, z, radius, radius, 0.05).rotation.x = PI / 2;
  };
  disc(colour, 0.78, 0);
  disc(SHIP.cream, 0.61, 0.02);
  disc(colour, 0.51, 0.035);
  disc(SHIP.cream, 0.41, 0.05);
  disc(colour, 0.22, 0.065);
}

/**
 * Places a boat with its bow ahead. Its target faces the child whichever way the boat sails, and lies on its back after
 * a hit.
 */
export function poseBoat(
  { root, target, flag, center }: BoatArt,
  { x, y, z, heading, sailing }: BoatPosition,
  down: boolean,
  hit: boolean,
  step: number,
): void {
  root.position.set(x, y, z);
  root.rotation.y = heading < 0 ? PI : 0;
  root.visible = sailing;
  const tilt = down ? -heading * LYING.tilt : 0;
  target.rotation.x += (tilt - target.rotation.x) * Math.min(1, TIP_SPEED * step);
  target.rotation.y = root.rotation.y;
  const lying = Math.abs(target.rotation.x) / LYING.tilt;
  target.position.set(
    lying * LYING.x,
    lerp(TARGET.height, LYING.height, lying),
    (1 - lying) * heading * TARGET.z,
  );
  center.position.z = heading * 0.37;
  flag.visible = hit;
}
