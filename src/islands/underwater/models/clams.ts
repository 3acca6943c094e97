// Clams that open, and the two that carry a sign: a step back, and another round.

import type { Group, Mesh, Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeScenery } from '../../../activities/kits/mergeScenery';
import { ball } from '../../../world/kit/drawn';
import { reefGroup } from './shapes';

const { PI } = Math;
const HALF_OPEN = -0.6;

export interface ClamParts {
  root: Group;
  /** Hinged at the back; a negative turn about x opens it. */
  lid: Group;
  lower: Mesh;
}

export function clamShell(stage: ActivityStage, parent: Object3D, colour = 0xd5a9c7): ClamParts {
  const root = reefGroup(parent);
  const lower = ball(stage, root, colour, [0, 0.1, 0], 0.65, 0.14, 0.5);
  ball(stage, root, 0xf8e7cc, [0, 0.18, 0.05], 0.49, 0.035, 0.37);
  const lid = reefGroup(root, 0, 0.2, -0.4);
  ball(stage, lid, colour, [0, 0, 0.4], 0.65, 0.16, 0.5);
  for (let rib = -2; rib <= 2; rib++) {
    const ring = stage.torus(lid, 0xf7decc, 0.12 * rib, 0.1, 0.4, 0.23, 0.018);
    ring.rotation.x = PI / 2;
    ring.scale.y = 1.6;
  }
  mergeScenery(stage, lid);
  mergeScenery(stage, root, [lid, lower]);
  return { root, lid, lower };
}

export function undoClam(stage: ActivityStage, parent: Object3D): Group {
  const { root, lid } = clamShell(stage, parent, 0xf0cdb8);
  lid.rotation.x = HALF_OPEN;
  const mark = reefGroup(root, 0, 0.37, 0.04);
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
  mergeScenery(stage, mark);
  return root;
}

export function againClam(stage: ActivityStage, parent: Object3D): Group {
  const { root, lid } = clamShell(stage, parent, 0xc9d8b2);
  lid.rotation.x = HALF_OPEN;
  const mark = reefGroup(root);
  stage.torus(mark, 0x467b73, 0, 0.38, 0.07, 0.25, 0.045).rotation.x = PI / 2;
  stage.cone(mark, 0x467b73, 0.25, 0.38, 0.02, 0.09, 0.16).rotation.z = -PI / 2;
  mergeScenery(stage, mark);
  return root;
}
