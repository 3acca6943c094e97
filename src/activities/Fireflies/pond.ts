// A small pond with a water lily. Frogs sit on its stones.

import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { TAU } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import type { Pond } from '../critters/makeSpots';

const { cos, sin } = Math;
const STONES = 11;
const STONE = { top: 0.115, half: 0.07 };

export function pond(stage: ActivityStage, parent: Object3D, { x, z, rx, rz }: Pond): void {
  const group = addGroup(parent, x, 0, z);
  const rim = stage.cylinder(group, 0x2f4a3c, 0, 0.01, 0, 1, 1.05, 0.03);
  rim.scale.set(rx + 0.12, 1, rz + 0.12);
  const water = stage.cylinder(group, 0x2b4d62, 0, 0.02, 0, 1, 1, 0.04);
  water.scale.set(rx, 1, rz);
  water.castShadow = false;
  for (let stone = 0; stone < STONES; stone++) {
    const angle = (TAU * stone) / STONES + 0.2;
    const size = 0.13 + 0.012 * (stone % 3);
    const at = [(rx + 0.1) * cos(angle), STONE.top - STONE.half, (rz + 0.09) * sin(angle)] as const;
    ball(stage, group, stone % 2 ? 0x6b776f : 0x7d8a80, at, 1.15 * size, STONE.half, size).rotation.y =
      -angle;
  }
  ball(stage, group, 0x557d55, [0.3 * rx, 0.05, 0.25 * rz], 0.17, 0.015, 0.12);
  const lily = addGroup(group, -0.25 * rx, 0.05, -0.15 * rz);
  ball(stage, lily, 0x557d55, [0, 0, 0], 0.2, 0.015, 0.14);
  for (let petal = 0; petal < 7; petal++) {
    const angle = (TAU * petal) / 7;
    const leaf = ball(
      stage,
      lily,
      0xe9dfea,
      [0.07 * cos(angle), 0.06, 0.07 * sin(angle)],
      0.035,
      0.075,
      0.03,
    );
    leaf.rotation.set(0.6 * sin(angle), 0, -0.6 * cos(angle));
  }
  ball(stage, lily, 0xffd98a, [0, 0.07, 0], 0.035);
}
