// What the reef's creatures and props share: groups, tubes with round ends, and big friendly eyes.

import type { Mesh, Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { addGroup } from '../../../world/kit/addParts';
import { ball, type Point, tubeAlong } from '../../../world/kit/drawn';
import { SIDES } from '../../../world/kit/shapes';

const CREAM = 0xfdf2d7;
const PUPIL = 0x253d50;

export const reefGroup = addGroup;

export function reefTube(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  points: readonly Point[],
  radius = 0.08,
  { steps = 24, sides = 8 } = {},
): Mesh {
  const tube = tubeAlong(stage, parent, colour, points, radius, steps, sides);
  for (const end of [points[0], points[points.length - 1]]) ball(stage, parent, colour, end, radius);
  return tube;
}

/** Two eyes in front of a face that looks along +z or, if `sideways`, on both sides of one that looks along +x. */
export function cartoonEyes(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  sideways = false,
): void {
  for (const side of SIDES) {
    const eye: Point = sideways ? [x, y, side * z] : [x + 0.19 * side, y, z];
    const out: Point = sideways ? [0, 0, side] : [0, 0, 1];
    const at = (along: number, up = 0, aside = 0): Point => [
      eye[0] + out[0] * along + aside,
      eye[1] + up,
      eye[2] + out[2] * along,
    ];
    ball(stage, parent, CREAM, eye, 0.13);
    ball(stage, parent, PUPIL, at(0.095), 0.065);
    ball(stage, parent, 0xffffff, at(0.15, 0.028, 0.02), 0.018);
  }
}
