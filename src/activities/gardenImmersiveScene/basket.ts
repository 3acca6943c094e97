import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, ring, tubeAlong, turned } from '../../world/kit/drawn';
import { TAU } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

const { cos, sin, PI } = Math;
const WICKER = 0xd9a865;
const DARK = 0xb98445;
const HOLLOW = 0x9c6b38;
const STAVES = 14;
/** The bowl's outline: radius and height. */
const BOWL = [
  [0.36, 0.02],
  [0.44, 0.16],
  [0.5, 0.32],
  [0.53, 0.46],
] as const;

/** The height at which the flowers stand in the basket. */
export const BASKET_FLOOR = 0.16;
/** Where the badges hang on the front of the basket. */
export const BADGES: readonly Point[] = [
  [-0.29, 0.27, 0.42],
  [0, 0.25, 0.52],
  [0.29, 0.27, 0.42],
];

export function basketModel(stage: ActivityStage, parent: Object3D): void {
  const basket = addGroup(parent, 0, -0.03, 0);
  turned(stage, basket, WICKER, [[0, 0], ...BOWL], 28);
  const inside = [
    [0.5, 0.46],
    [0.46, 0.3],
    [0.36, 0.1],
    [0, 0.08],
  ] as const;
  turned(stage, basket, HOLLOW, inside, 28);
  for (const [radius, height] of BOWL) {
    ring(stage, basket, DARK, [0, height, 0], radius + 0.005, 0.022);
  }
  for (let stave = 0; stave < STAVES; stave++) {
    const angle = (stave * TAU) / STAVES;
    const points = BOWL.map(
      ([radius, height]): Point => [(radius + 0.02) * cos(angle), height, (radius + 0.02) * sin(angle)],
    );
    tubeAlong(stage, basket, 0xe9c084, points, 0.026, 4, 5);
  }
  ring(stage, basket, 0xe9c084, [0, 0.48, 0], 0.52, 0.05);
  const handle = Array.from({ length: 9 }, (_, step): Point => {
    const angle = (step / 8) * PI;
    return [0.52 * cos(angle), 0.46 + 0.82 * sin(angle), 0];
  });
  tubeAlong(stage, basket, DARK, handle, 0.04, 24);
  for (const side of [-1, 1]) ball(stage, basket, 0xe9c084, [side * 0.52, 0.5, 0], 0.08, 0.09, 0.08);
}
