// The sunken castle far behind the reef.

import { type Group, type Object3D, TorusGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

const { PI } = Math;
const TOWERS = [
  { x: -4, height: 4.5 },
  { x: -1.8, height: 6 },
  { x: 1.8, height: 6.5 },
  { x: 4, height: 4.8 },
];
const GATE = 1.65;
const FAR = { far: true };

export function makeCastle(stage: ActivityStage, parent: Object3D): Group {
  const root = addGroup(parent, 1.8, 0, -29);
  stage.box(root, 0x81aab4, 0, 0.75, 0, 10, 1.5, 3.5, 0.2);
  for (const { x, height } of TOWERS) {
    stage.cylinder(root, 0xb5b6c6, x, height / 2, 0, 0.86, 1, height);
    stage.cone(root, 0xbf9fc1, x, height + 1, 0, 1.35, 2);
    ball(stage, root, 0xd8d8c1, [x, height + 2.05, 0], 0.2, 0.2, 0.2, FAR);
    const sill = 0.68 * height;
    ball(stage, root, 0xd8c5cb, [x, sill, 0.86], 0.38, 0.5, 0.14, FAR);
    ball(stage, root, 0x39718a, [x, sill, 0.94], 0.26, 0.38, 0.12, FAR);
  }
  stage.mesh(root, 0xcab5c7, new TorusGeometry(GATE, 0.28, 8, 20, PI), 0, 0.6, 1.75);
  ball(stage, root, 0x39728b, [0, 0.6, 1.6], GATE, GATE, 0.2, FAR);
  for (let stone = 0; stone < 6; stone++) {
    ball(stage, root, 0xbbc7c5, [1.7 * (stone - 2.5), 1.62, 1.5], 0.36, 0.3, 0.3, FAR);
  }
  return withoutShadows(root);
}
