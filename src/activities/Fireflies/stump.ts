// The stump in front of the child, the flowers at which the fireflies wait, and the two things that come to stand
// on the stump when all friends are home.

import { ExtrudeGeometry, type Group, type Object3D, Shape, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, ring, taperedRod, tubeAlong, turned } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';
import { glow } from './glow';
import { PETAL_COUNTS, petal, petalMaterial } from './kinds';

const { cos, sin } = Math;
const STUMP = { place: [0, 0, 9.2], top: 0.9, bark: 0x74513e, wood: 0xbc9670, rings: 0x9b7855 } as const;
/** How far below its firefly a perch flower blooms. */
const BELOW = 0.65;
const EMBLEM = 0xffe3a1;

export function stump(stage: ActivityStage, parent: Object3D): void {
  const { place, top, bark, wood, rings } = STUMP;
  const group = addGroup(parent, ...place);
  stage.cylinder(group, bark, 0, top / 2 - 0.03, 0, 2.2, 2.5, top - 0.02);
  stage.cylinder(group, wood, 0, top - 0.03, 0, 2.06, 2.1, 0.06);
  for (const radius of [0.5, 1.05, 1.6]) ring(stage, group, rings, [0.06, top, -0.04], radius, 0.018);
  for (let root = 0; root < 7; root++) {
    const angle = (TAU * root) / 7 + 0.35;
    const point = (reach: number, y: number): Point => [reach * cos(angle), y, reach * sin(angle)];
    taperedRod(stage, group, bark, point(1.9, 0.5), point(3.3, -0.1), 0.42, 0.14);
  }
}

export function perchPlant(stage: ActivityStage, [x, y, z]: Point, kind: number): Group {
  const group = stage.worldGroup(x, 0, z);
  const height = y - BELOW;
  const stem: Point[] = [
    [0, 0, 0],
    [0.06, height / 2, -0.05],
    [0, height, 0],
  ];
  tubeAlong(stage, group, 0x467c61, stem, 0.07, 8, 8);
  for (const side of SIDES) {
    const colour = side < 0 ? 0x658e67 : 0x7ba274;
    ball(stage, group, colour, [0.3 * side, 0.62 * height, 0.06], 0.34, 0.05, 0.15).rotation.z = 0.45 * side;
  }
  const head = addGroup(group, 0, height, 0);
  head.rotation.x = -0.52;
  ball(stage, head, 0x7ba274, [0, 0, 0.06], 0.17, 0.17, 0.12);
  const petals = addGroup(head);
  const count = PETAL_COUNTS[kind];
  for (let index = 0; index < count; index++) petal(stage, petals, kind, (index * TAU) / count, 0.48);
  // These petals are darker than the firefly that waits over them.
  const quiet = petalMaterial(stage, kind, 0.13);
  quiet.color.setScalar(0.42);
  mergeStaticMeshes(stage, petals, [], quiet);
  mergeStaticMeshes(stage, group, [petals]);
  return withoutShadows(group);
}

/** The musical mushroom, then the curled leaf. */
export function makeControls(stage: ActivityStage, places: readonly Point[]): Group[] {
  return places.map((place, index) => {
    const root = stage.worldGroup(...place);
    const foot: Point = [0, STUMP.top - place[1], 0];
    if (index === 0) mushroom(stage, root, foot);
    else curledLeaf(stage, root, foot);
    mergeStaticMeshes(stage, root, [], paintedGlow(stage, 0x3d402c));
    glow(root, EMBLEM, 1.7, 0.45).position.set(0, 0.1, -0.4);
    root.visible = false;
    return root;
  });
}

function mushroom(stage: ActivityStage, root: Group, foot: Point): void {
  taperedRod(stage, root, 0x9e7795, foot, [0, 0, 0], 0.3, 0.22);
  const cap = addGroup(root);
  cap.rotation.x = -0.3;
  turned(stage, cap, 0xc39ab5, [
    [0, -0.12],
    [0.7, -0.12],
    [0.84, -0.02],
    [0.8, 0.2],
    [0.6, 0.46],
    [0.3, 0.6],
    [0, 0.64],
  ]);
  const notes = addGroup(cap, 0, 0.12, 0.84);
  for (const side of SIDES) {
    const x = 0.23 * side;
    ball(stage, notes, EMBLEM, [x - 0.09, -0.2, 0], 0.17, 0.13, 0.08).rotation.z = 0.3;
    taperedRod(stage, notes, EMBLEM, [x + 0.04, -0.18, 0], [x + 0.04, 0.32 + 0.03 * side, 0], 0.048);
  }
  taperedRod(stage, notes, EMBLEM, [-0.22, 0.27, 0], [0.3, 0.34, 0], 0.085);
}

function curledLeaf(stage: ActivityStage, root: Group, foot: Point): void {
  const green = 0x91b184;
  taperedRod(stage, root, 0x6b8e68, foot, [0, -0.2, 0], 0.13, 0.1);
  const blade = addGroup(root, 0, 0.14, 0);
  blade.rotation.set(-0.3, 0, -0.5);
  const outline = new Shape()
    .moveTo(0, -0.66)
    .bezierCurveTo(0.95, -0.6, 0.95, 0.35, 0, 0.92)
    .bezierCurveTo(-0.95, 0.35, -0.95, -0.6, 0, -0.66);
  const body = { depth: 0.1, bevelThickness: 0.08, bevelSize: 0.08, bevelSegments: 3, curveSegments: 14 };
  stage.mesh(blade, green, new ExtrudeGeometry(outline, body), 0, 0, -0.05);
  const tip: Point[] = [
    [0, 0.85, 0],
    [0.05, 1.08, 0.02],
    [0.24, 1.16, 0.08],
    [0.34, 1.02, 0.14],
    [0.24, 0.92, 0.16],
  ];
  tubeAlong(stage, blade, green, tip, 0.075, 16, 8);

  const curl = addGroup(blade, 0, 0, 0.17);
  const at = (angle: number): Point => [0.32 * cos(angle), 0.32 * sin(angle), 0];
  const turn = Array.from({ length: 12 }, (_, step) => at(2.6 - step * 0.42));
  tubeAlong(stage, curl, EMBLEM, turn, 0.065, 30, 8);
  const end = turn[turn.length - 1];
  const way = new Vector3(...end).sub(new Vector3(...turn[turn.length - 2])).normalize();
  const head = stage.cone(curl, EMBLEM, ...end, 0.19, 0.3);
  head.quaternion.setFromUnitVectors(new Vector3(0, 1, 0), way);
  ball(stage, curl, 0x6d9067, [0, 0, 0], 0.09, 0.09, 0.05);
}
