// What grows on the reef: corals, kelp that sways, and the overgrown rocks far out.

import type { Group, Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, tubeAlong, twigAlong } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';

const { cos, sin } = Math;

/** Four branches that fork like antlers. */
export function coral(
  stage: ActivityStage,
  parent: Object3D,
  at: Point,
  scale: number,
  colour: number,
): Group {
  const root = addGroup(parent, ...at);
  root.scale.setScalar(scale);
  ball(stage, root, 0x6c9990, [0, 0.05, 0], 0.85, 0.24, 0.55);
  [1.1, 1.7, 1.1, 1.7].forEach((height, index) => {
    const lean = (index - 1.5) * 0.36;
    const branch: Point[] = [
      [0.5 * lean, 0.15, 0],
      [lean, 0.5 * height, 0.05],
      [1.3 * lean, height, -0.04],
    ];
    const twig: Point = [lean + 0.34, 0.87 * height, 0.03];
    twigAlong(stage, root, colour, branch, 0.17, 8, 8);
    twigAlong(stage, root, colour, [branch[1], [lean + 0.24, 0.66 * height, 0.05], twig], 0.1, 6, 7);
  });
  return root;
}

/** A plant with two stalks; the second leans to the given side. */
export function kelpPlant(
  stage: ActivityStage,
  parent: Object3D,
  at: Point,
  height: number,
  side: number,
): Group {
  const root = addGroup(parent, ...at);
  ball(stage, root, 0x779f8c, [0, 0.02, 0], 0.42, 0.16, 0.34);
  const stalks = [
    { tall: height, lean: 0, leaf: 0x4d9d87 },
    { tall: 0.8 * height, lean: 0.35 * side, leaf: 0x63ad8a },
  ];
  stalks.forEach(({ tall, lean, leaf }, stalk) => {
    const points = Array.from(
      { length: 6 },
      (_, f): Point => [lean + 0.2 * sin(0.8 * f + stalk), (tall * f) / 5, 0.07 * cos(f)],
    );
    tubeAlong(stage, root, 0x438f7c, points, 0.06, 18, 6);
    points.slice(1).forEach(([x, y, z], index) => {
      const way = index % 2 === 0 ? 1 : -1;
      const length = 0.3 + 0.05 * tall - 0.04 * index;
      const blade = ball(
        stage,
        root,
        leaf,
        [x + way * 0.8 * length, y + 0.12, z],
        length,
        0.36 * length,
        0.05,
        {
          far: true,
        },
      );
      blade.rotation.z = 0.5 * way;
    });
  });
  return root;
}

/** A broad rock with coral fans up its side that faces the middle. */
export function rockMound(stage: ActivityStage, parent: Object3D, at: Point, side: number): Group {
  const root = addGroup(parent, ...at);
  ball(stage, root, 0x588f8d, [0, 0, 0], 9, 2.2, 12);
  ball(stage, root, 0x6eaaa0, [1.4 * side, 1.5, -0.5], 5.4, 1.7, 6.5);
  for (let fan = 0; fan < 4; fan++) {
    const colour = fan % 2 === 0 ? 0xb78fba : 0xd8a8ab;
    const foot = addGroup(root, side * (1.2 * fan - 5.6), 1.3 + 0.5 * fan, 5.6 - 1.6 * fan);
    for (const finger of [-2, -1, 0, 1, 2]) {
      const angle = 0.36 * finger;
      const length = 2.25 - 0.2 * finger * finger;
      const along = (part: number): Point => [
        length * part * sin(angle),
        length * part * cos(angle) - 0.2,
        0.3 * part * part,
      ];
      twigAlong(stage, foot, colour, [0, 0.5, 1].map(along), 0.36);
    }
  }
  return root;
}
