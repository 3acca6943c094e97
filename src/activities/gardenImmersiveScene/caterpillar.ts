import type { Group, Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, tubeAlong } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';

const BODY = [0x9ed05f, 0x83bb4e];
const SIZE = 1.25;
const FACE = 0xb5dd72;
const DARK = 0x2f3b2c;

/** A plump caterpillar some 1 long, its feet at the origin's height, its face turned to the child. */
export function caterpillar(stage: ActivityStage, parent: Object3D): Group {
  const caterpillar = addGroup(parent);
  const group = addGroup(caterpillar);
  group.scale.setScalar(SIZE);
  for (let part = 0; part < 4; part++) {
    const x = -0.34 + 0.16 * part;
    const arch = 0.05 * Math.sin((part / 3) * Math.PI);
    const size = 0.115 + 0.012 * part;
    ball(stage, group, BODY[part % 2], [x, size + 0.02 + arch, 0], size);
    for (const z of [-0.05, 0.07])
      ball(stage, group, 0xe9b45c, [x, 0.025 + arch, z], 0.035, 0.035, 0.035, { far: true });
  }
  const head = addGroup(group, 0.29, 0.22, 0.06);
  ball(stage, head, FACE, [0, 0, 0], 0.19, 0.18, 0.17);
  for (const side of [-1, 1]) {
    ball(stage, head, DARK, [side * 0.075, 0.01, 0.145], 0.037, 0.046, 0.03);
    ball(stage, head, 0xffffff, [side * 0.075 - 0.012, 0.028, 0.17], 0.014);
    ball(stage, head, 0xf3a58d, [side * 0.125, -0.055, 0.115], 0.036, 0.025, 0.02);
    const feeler: Point[] = [
      [side * 0.06, 0.14, 0],
      [side * 0.09, 0.23, 0.01],
      [side * 0.14, 0.27, 0.03],
    ];
    tubeAlong(stage, head, BODY[1], feeler, 0.014, 4, 5);
    ball(stage, head, 0xe98b62, [side * 0.14, 0.275, 0.03], 0.034);
  }
  const smile: Point[] = [
    [-0.045, -0.045, 0.16],
    [0, -0.07, 0.163],
    [0.045, -0.045, 0.16],
  ];
  tubeAlong(stage, head, DARK, smile, 0.01, 5, 4);
  withoutShadows(head);
  mergeStaticMeshes(stage, caterpillar);
  return caterpillar;
}
