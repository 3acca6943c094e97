// The signs over the shelters: each shows the shape of the animal that lives there.

import type { Group, Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, turned } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

const { PI } = Math;
const PLATE = { colour: 0xe9d6aa, width: 0.48, height: 0.4, depth: 0.13 };
const SYMBOL = { colour: 0x517c7b, scale: 0.65 };
const FLAT = 0.045;

export function makeSign(stage: ActivityStage, parent: Object3D, height: number, kind: number): Group {
  const sign = addGroup(parent, 0, height, 0.15);
  const plate = turned(stage, sign, PLATE.colour, [
    [0, -0.6],
    [0.85, -0.6],
    [0.98, -0.3],
    [1, 0.2],
    [0.94, 0.7],
    [0.86, 0.9],
    [0.8, 0.86],
    [0, 0.86],
  ]);
  plate.rotation.x = PI / 2;
  plate.scale.set(PLATE.width, PLATE.depth, PLATE.height);
  symbol(stage, sign, kind, SYMBOL.scale, SYMBOL.colour);
  return sign;
}

export function symbol(stage: ActivityStage, parent: Object3D, kind: number, scale: number, colour: number) {
  const shape = addGroup(parent, 0, 0, 0.15);
  shape.scale.setScalar(scale);
  const oval = (x: number, y: number, rx: number, ry: number, turn = 0) => {
    ball(stage, shape, colour, [x, y, 0], rx, ry, FLAT).rotation.z = turn;
  };
  if (kind === 0) {
    oval(0, 0, 0.38, 0.2);
    for (const side of SIDES) oval(-0.33, 0.09 * side, 0.17, 0.08, -0.4 * side);
  } else if (kind === 1) {
    oval(0, 0.12, 0.27, 0.26);
    for (const arm of [-2, -1, 0, 1, 2]) oval(0.14 * arm, -0.2, 0.055, 0.18, 0.2 * arm);
  } else {
    oval(0, 0, 0.27, 0.24);
    oval(0.35, 0.08, 0.12, 0.1);
    for (const x of SIDES) for (const y of SIDES) oval(0.21 * x, 0.22 * y, 0.09, 0.14, -0.5 * x * y);
  }
}
