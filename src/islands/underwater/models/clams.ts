// Clams that open, and the two that serve as buttons: "undo" and "again".

import { type BufferGeometry, type Group, type Mesh, type Object3D, TorusGeometry } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { type Point, tubeAlong } from '../../../world/kit/drawn';
import { indexedGeometry } from '../../../world/kit/shapes';
import { reefGroup } from './shapes';

const { PI, cos, sin } = Math;
const SIGN = { lid: -1.3, height: 0.46, z: -0.04, lean: 1, scale: 1.45 };
const LINING = 0xf8e7cc;
const RIBS = 0xf7decc;
const HINGE = -0.42;
const RIM = 0.2;
const FLUTES = 7;
const RINGS = 8;
const SPOKES = 28;

export interface ClamParts {
  root: Group;
  /** Hinged at the back; a negative turn about x opens it. */
  lid: Group;
  lower: Mesh;
}

export function clamShell(stage: ActivityStage, parent: Object3D, colour = 0xd5a9c7): ClamParts {
  const root = reefGroup(parent);
  const lower = stage.mesh(root, colour, shellHalf(-0.24), 0, RIM, HINGE);
  stage.mesh(root, LINING, shellHalf(-0.07), 0, RIM + 0.01, HINGE);
  lip(stage, reefGroup(root, 0, RIM, HINGE), colour);
  const lid = reefGroup(root, 0, RIM, HINGE);
  stage.mesh(lid, colour, shellHalf(0.26));
  stage.mesh(lid, LINING, shellHalf(0.17, true));
  lip(stage, lid, colour);
  for (let rib = -2; rib <= 2; rib++) {
    const angle = PI / 2 + 0.42 * rib;
    const points = [0.12, 0.35, 0.6, 0.8, 0.94].map(along => shellPoint(along, angle, 0.275));
    tubeAlong(stage, lid, RIBS, points, 0.022, 8, 5);
  }
  mergeStaticMeshes(stage, lid);
  mergeStaticMeshes(stage, root, [lid, lower]);
  return { root, lid, lower };
}

/** A point of a fluted half: `along` goes from 0 at the hinge to 1 at the rim, `angle` from 0 to pi across. */
function shellPoint(along: number, angle: number, height: number): Point {
  const flute = cos(2 * FLUTES * angle) * along * sin(angle);
  const out = 2 * along * sin(angle) * (1 + 0.035 * flute);
  const dome = (4 * along * (1 - along)) ** 0.6 * sin(angle);
  return [0.65 * out * cos(angle), height * dome + 0.014 * flute, 0.47 * out * sin(angle)];
}

/** A dome or, with a height below zero, a bowl. `fromBelow` is for the inside of a lid, which is seen from there. */
function shellHalf(height: number, fromBelow = height < -0.1): BufferGeometry {
  const points: number[] = [];
  const triangles: number[] = [];
  for (let ring = 0; ring <= RINGS; ring++) {
    for (let spoke = 0; spoke <= SPOKES; spoke++) {
      points.push(...shellPoint(ring / RINGS, (spoke / SPOKES) * PI, height));
      if (ring === RINGS || spoke === SPOKES) continue;
      const a = ring * (SPOKES + 1) + spoke;
      const b = a + SPOKES + 1;
      const corners = [a, a + 1, b, b, a + 1, b + 1];
      triangles.push(...(fromBelow ? corners.reverse() : corners));
    }
  }
  return indexedGeometry(points, triangles);
}

/** The thick edge of a half. */
function lip(stage: ActivityStage, half: Object3D, colour: number): void {
  const points = Array.from({ length: SPOKES + 1 }, (_, spoke) => shellPoint(1, (spoke / SPOKES) * PI, 0));
  tubeAlong(stage, half, colour, points, 0.035, SPOKES, 5);
}

export function undoClam(stage: ActivityStage, parent: Object3D): Group {
  const { root, mark } = signClam(stage, parent, 0xf0cdb8);
  mark.name = 'undo-mark';
  const bars = [
    [0.03, -0.1, 0.3, 0.075],
    [0.17, 0, 0.075, 0.27],
    [0.08, 0.1, 0.24, 0.075],
  ];
  for (const [x, z, width, depth] of bars) stage.box(mark, 0xc4664c, x, 0, z, width, 0.05, depth, 0.02);
  const head = stage.cone(mark, 0xc4664c, -0.17, 0, -0.1, 0.11, 0.17);
  head.rotation.z = PI / 2;
  head.scale.x = 0.4;
  mergeStaticMeshes(stage, mark);
  return root;
}

export function againClam(stage: ActivityStage, parent: Object3D): Group {
  const { root, mark } = signClam(stage, parent, 0xc9d8b2);
  const circle = new TorusGeometry(0.2, 0.04, 8, 28, 1.65 * PI).rotateX(PI / 2);
  stage.mesh(mark, 0x467b73, circle);
  const head = stage.cone(mark, 0x467b73, 0.2, 0, -0.04, 0.1, 0.17);
  head.rotation.x = -PI / 2;
  mergeStaticMeshes(stage, mark);
  return root;
}

/** An open clam with room for a sign, which leans back towards the lid so that the child sees it. */
function signClam(stage: ActivityStage, parent: Object3D, colour: number) {
  const { root, lid } = clamShell(stage, parent, colour);
  lid.rotation.x = SIGN.lid;
  const mark = reefGroup(root, 0, SIGN.height, SIGN.z);
  mark.rotation.x = SIGN.lean;
  mark.scale.setScalar(SIGN.scale);
  return { root, mark };
}
