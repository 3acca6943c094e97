// The palace behind the courtyard, with the balconies where the found friends stand.

import { CircleGeometry, type Group, type Object3D, TorusGeometry } from 'three';
import { ball, plank, taperedRod } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { PALACE_COLORS } from './colors';
import { palaceShell } from './shell';

const { ivory, pink, rose, teal, violet, gold } = PALACE_COLORS;

const PALACE_Z = -9.4;
const WING = { x: 5, width: 4.7, height: 4.7, depth: 3.4 };
const TOWER = { x: 7.1, z: 0.9, radius: 1.15, height: 5.5, roof: 2 };
const DOOR = { radius: 2.05, spring: 2.45, z: 1.4 };

/** Pennants under the cornice of each wing. */
const PENNANTS = { colours: [0x35b5bd, 0xffc94f, 0xf4766a], count: 9, radius: 0.25 };

/**
 * The lower balconies, then the upper ones behind them: the floor's height, middle and depth, the line of the supports,
 * and how far the front reaches down.
 */
export const BALCONIES = [
  { floor: 2.6, z: -5.8, depth: 2, support: -6.55, skirt: 0.36 },
  { floor: 3.45, z: -7, depth: 1.3, support: -7.35, skirt: 0.86 },
] as const;
const BALCONY = { x: 3.55, width: 3.7, thickness: 0.22, balls: 7, ball: 0.1, rail: 0.28 };

export function palace(stage: ActivityStage): Group {
  const group = stage.worldGroup(0, 0, PALACE_Z);
  stage.box(group, PALACE_COLORS.tile, 0, 0.2, 0, 17.4, 0.4, 5, 0.08);
  for (const side of SIDES) {
    wing(stage, group, side);
    tower(stage, group, side);
  }
  gate(stage, group);
  centralTower(stage, group);
  return group;
}

function wing(stage: ActivityStage, parent: Object3D, side: number): void {
  const { width, height, depth } = WING;
  const x = side * WING.x;
  stage.box(parent, pink, x, 0.4 + height / 2, 0, width, height, depth, 0.1);
  stage.box(parent, ivory, x, 0.4 + height, 0, width + 0.14, 0.32, depth + 0.14, 0.1);
  stage.box(parent, rose, x, 0.52 + height, 0, width - 0.3, 0.2, depth - 0.3, 0.08);
  stage.box(parent, ivory, x, 0.55, 0, width + 0.2, 0.3, depth + 0.2, 0.08);
  const { colours, count, radius } = PENNANTS;
  for (let i = 0; i < count; i++) {
    const along = x + (i - (count - 1) / 2) * 2 * radius;
    const pennant = new CircleGeometry(radius, 10, Math.PI, Math.PI);
    stage.mesh(parent, colours[i % colours.length], pennant, along, 0.26 + height, depth / 2 + 0.03);
  }
}

function tower(stage: ActivityStage, parent: Object3D, side: number): void {
  const { z, radius, height, roof } = TOWER;
  const x = side * TOWER.x;
  stage.cylinder(parent, pink, x, height / 2, z, radius, radius * 1.05, height);
  stage.cylinder(parent, ivory, x, 0.5, z, radius * 1.12, radius * 1.16, 0.5);
  stage.cylinder(parent, ivory, x, height, z, radius * 1.16, radius * 1.1, 0.34);
  stage.cone(parent, violet, x, height + 0.17 + roof / 2, z, radius * 1.3, roof);
  ball(stage, parent, gold, [x, height + 0.25 + roof, z], 0.19);
  // The window is on the side that faces the child.
  const front = z + radius * 1.02;
  stage.torus(parent, ivory, x, 3.9, front, 0.42, 0.1);
  const pane = stage.cylinder(parent, teal, x, 3.9, front - 0.04, 0.42, 0.42, 0.12);
  pane.rotation.x = Math.PI / 2;
}

function gate(stage: ActivityStage, parent: Object3D): void {
  const { radius, spring, z } = DOOR;
  stage.box(parent, pink, 0, 2.65, -0.4, 5.6, 4.5, 2.7, 0.1);
  stage.box(parent, ivory, 0, 4.95, -0.3, 5.8, 0.3, 3.1, 0.1);
  stage.box(parent, teal, 0, 0.4 + spring / 2, 0.95, 2 * radius - 0.3, spring, 0.1, 0.02);
  const top = stage.cylinder(parent, teal, 0, spring + 0.2, 0.95, radius - 0.15, radius - 0.15, 0.1);
  top.rotation.x = Math.PI / 2;
  const arch = (colour: number, size: number, tube: number, depth: number) =>
    stage.mesh(parent, colour, new TorusGeometry(size, tube, 8, 28, Math.PI), 0, spring + 0.2, depth);
  arch(ivory, radius, 0.24, z - 0.15);
  arch(rose, radius - 0.27, 0.12, z - 0.2);
  for (const side of SIDES) {
    const x = side * radius;
    stage.cylinder(parent, ivory, x, 0.4 + spring / 2, z - 0.1, 0.24, 0.28, spring);
    for (const y of [0.55, spring + 0.15]) stage.cylinder(parent, gold, x, y, z - 0.1, 0.36, 0.36, 0.26);
  }
}

function centralTower(stage: ActivityStage, parent: Object3D): void {
  const plinth = stage.cylinder(parent, ivory, 0, 5, 0, 1.65, 1.8, 0.4);
  plinth.name = 'memory-central-tower-plinth';
  stage.cylinder(parent, pink, 0, 5.75, 0, 1.3, 1.36, 1.5);
  stage.cylinder(parent, ivory, 0, 6.75, 0, 1.18, 1.42, 0.6);
  stage.cone(parent, violet, 0, 7.9, 0, 1.5, 1.8);
  ball(stage, parent, gold, [0, 8.85, 0], 0.22);
  const shell = palaceShell(stage, parent, 0, 0.75);
  shell.root.position.set(0, 5.4, 1.25);
  // The shell stands upright with its back to the wall.
  shell.root.quaternion.set(0, Math.SQRT1_2, Math.SQRT1_2, 0);
  shell.lid.rotation.x = -0.1;
}

export function balconies(stage: ActivityStage): Group[] {
  return SIDES.flatMap(side => BALCONIES.map(place => balcony(stage, side, place)));
}

function balcony(
  stage: ActivityStage,
  side: number,
  { floor, z, depth, support, skirt }: (typeof BALCONIES)[number],
): Group {
  const { x, width, thickness, balls } = BALCONY;
  const group = stage.worldGroup(side * x, floor, z);
  group.name = 'memory-friend-balcony';
  stage.box(group, ivory, 0, -thickness / 2, 0, width, thickness, depth, 0.05);
  stage.box(group, pink, 0, -thickness - skirt / 2, 0, width - 0.2, skirt, depth - 0.2, 0.05);
  const front = depth / 2 - 0.1;
  for (let i = 0; i < balls; i++) {
    const along = (i / (balls - 1) - 0.5) * (width - 0.3);
    taperedRod(stage, group, ivory, [along, 0, front], [along, BALCONY.rail, front], 0.07, 0.05);
    ball(stage, group, gold, [along, BALCONY.rail + 0.07, front], BALCONY.ball);
  }
  plank(stage, group, pink, [0, BALCONY.rail - 0.04, front], [width - 0.3, 0.07, 0.07], 0.02);
  for (const end of SIDES) {
    const foot = end * (width / 2 - 0.3);
    const pillar = taperedRod(
      stage,
      group,
      pink,
      [foot, -floor, support - z],
      [foot, -0.2, support - z],
      0.24,
      0.2,
    );
    pillar.name = 'memory-balcony-support';
    stage.cylinder(group, ivory, foot, -thickness - skirt - 0.07, support - z, 0.32, 0.25, 0.16);
  }
  return group;
}
