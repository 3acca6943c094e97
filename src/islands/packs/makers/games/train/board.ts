// The board of the toy train: track, trees at its corners, and a garden with a pond that appears inside the finished
// loop. The plan of the loop lies in front of it.

import type { Group, Object3D } from 'three';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { CORAL, MAKER_COLORS, makerPiece, namedGroup, sittingBird, YELLOW } from '../../pieces';
import { TRAIN_LOOP_LENGTH, TRAIN_STRAIGHT, trainLoopPoint } from './loop';

const { cos, PI, sin } = Math;

const EARTH = 0xbd956b;
const GRASS = [0x7fa76a, 0x93b97b, 0x89b072];
const PLAN = { paper: 0xf3e7cb, blue: 0x6d9aab, line: 0xf4e4bd };
/** How long the sides of a loose piece of track are. */
const PIECE_SIZE = 0.85;
const STRAIGHT = [1, 4];

export const TRAIN_BOARD = { width: 3.7, depth: 2.4 };

export function trainBoard(kit: MeshKit, parent: Object3D): void {
  const { width, depth } = TRAIN_BOARD;
  kit.box(parent, EARTH, 0, 0.08, 0, width, 0.16, depth, 0.06);
  for (const side of SIDES) {
    tree(kit, parent, 1.73 * side, -1.08, side > 0 ? 1 : 0.85);
    flowers(kit, parent, 1.74 * side, 1.1, side);
  }
}

function tree(kit: MeshKit, parent: Object3D, x: number, z: number, size: number): void {
  const group = kit.group(parent, x, 0.16, z);
  group.scale.setScalar(size);
  kit.cylinder(group, 0x957556, 0, 0.14, 0, 0.035, 0.05, 0.28);
  for (const [dx, y, radius, shade] of [
    [-0.08, 0.36, 0.14, 0],
    [0.08, 0.38, 0.13, 2],
    [0, 0.5, 0.14, 1],
  ])
    ball(kit, group, GRASS[shade], [dx, y, 0], radius);
}

function flowers(kit: MeshKit, parent: Object3D, x: number, z: number, side: number): void {
  ball(kit, parent, GRASS[0], [x, 0.17, z], 0.1, 0.07, 0.08);
  for (const k of [-1, 0, 1])
    ball(
      kit,
      parent,
      MAKER_COLORS[(k + side + 4) % 6],
      [x + 0.055 * k, 0.235 - 0.01 * k * k, z + 0.02],
      0.032,
    );
}

/** Lays the pieces of track. Each turns on a base of its own, which the child presses. */
export function layTrack(kit: MeshKit, board: Object3D, turns: readonly number[]): void {
  turns.forEach((quarters, i) => {
    const [x, z] = [(i % 3) - 1, Math.floor(i / 3) - 0.5];
    const place = kit.group(board, x * TRAIN_STRAIGHT, 0.17, z * TRAIN_STRAIGHT);
    place.rotation.x = -PI / 2;
    const track = namedGroup(kit, place, `train-track-${i}`);
    track.rotation.z = (quarters * PI) / 2;
    const piece = makerPiece(kit, track, 'rail', STRAIGHT.includes(i) ? 1 : 0);
    piece.scale.setScalar(TRAIN_STRAIGHT / PIECE_SIZE);
  });
}

/** The garden inside the loop: low enough that the train is seen behind it. */
export function trainGarden(kit: MeshKit, parent: Object3D): Group {
  const garden = namedGroup(kit, parent, 'train-garden');
  garden.position.y = 0.25;
  const flat = (colour: number, x: number, y: number, rx: number, rz: number) => {
    ball(kit, garden, colour, [x, 0, 0], rx, y, rz).castShadow = false;
  };
  flat(GRASS[1], 0, 0.065, 0.66, 0.23);
  flat(0xf1dfb9, -0.1, 0.075, 0.36, 0.17);
  flat(0x8fcad2, -0.1, 0.084, 0.31, 0.135);
  sittingBird(kit, garden, [-0.16, 0.11, 0.02], 0.2, 0.5);
  for (let k = 0; k < 5; k++) {
    const [x, z] = [0.32 + 0.07 * k, 0.09 * ((k % 2) - 0.5)];
    ball(kit, garden, k % 2 ? CORAL : YELLOW, [x, 0.1 + 0.02 * (k % 3), z], 0.035);
  }
  return garden;
}

/** A sheet of paper with a drawing of the finished loop. */
export function trainPlan(kit: MeshKit, parent: Object3D): Group {
  const sheet = kit.group(parent);
  kit.box(sheet, PLAN.paper, 0, 0, 0, 2.9, 0.03, 1.8, 0.01);
  kit.box(sheet, PLAN.blue, 0, 0.008, 0, 2.74, 0.03, 1.64, 0.01);
  const line = (out: number) => {
    const points = Array.from({ length: 41 }, (_, i): Point => {
      const { x, z, heading } = trainLoopPoint((i / 40) * TRAIN_LOOP_LENGTH);
      return [x + out * sin(heading), 0, z + out * cos(heading)];
    });
    const rail = tubeAlong(kit, sheet, PLAN.line, points, 0.022, 60, 4);
    rail.position.y = 0.025;
  };
  line(-0.1);
  line(0.1);
  for (let i = 0; i < 20; i++) {
    const { x, z, heading } = trainLoopPoint((i / 20) * TRAIN_LOOP_LENGTH);
    kit.box(sheet, PLAN.line, x, 0.022, z, 0.035, 0.02, 0.3, 0.005).rotation.y = heading;
  }
  return withoutShadows(sheet);
}
