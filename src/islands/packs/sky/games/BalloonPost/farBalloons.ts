// Two balloons that drift over the clouds, far behind the post office.

import type { Object3D } from 'three';
import type { IdleMotion } from '../../../../../activities/ambient/idleMotions';
import { fuse, type ShapeKit } from '../../../../../activities/ambient/shapeKit';
import { withoutShadows } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';

const { sin } = Math;

export function farBalloons(kit: ShapeKit, parent: Object3D): IdleMotion {
  const starts = [
    [-14, 10, -34],
    [16, 11.5, -38],
  ];
  const balloons = starts.map(([x, y, z], k) => {
    const balloon = kit.group(parent, x, y, z);
    kit.sphere(balloon, SKY_COLORS[2 * k], 0, 1.2, 0, 1.1, 1.3, 1.1);
    kit.box(balloon, 0xbd8d76, 0, -0.4, 0, 0.6, 0.45, 0.6);
    for (const side of [-1, 1]) kit.cylinder(balloon, 0xf8ebce, 0.25 * side, 0.15, 0, 0.02, 0.9);
    return withoutShadows(fuse(balloon));
  });
  return {
    update(t) {
      balloons.forEach(({ position }, k) => {
        position.x = starts[k][0] + 4 * sin(0.06 * t + 2 * k);
        position.y = starts[k][1] + 0.4 * sin(0.5 * t + 2 * k);
      });
    },
  };
}
