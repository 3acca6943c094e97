// A water lily: a pad, with a flower if its index is even.

import { CylinderGeometry, type Object3D } from 'three';
import { ball, type Point } from '../../../../world/kit/drawn';
import { TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { JungleKit } from './JungleKit';

const { cos, sin } = Math;
const PADS = [0x5d9a55, 0x74b060, 0x66a559];
const PETALS = 12;

export function lily({ c }: JungleKit, parent: Object3D, at: Point, radius: number, index: number): void {
  const lily = c.group(parent, ...at);
  const pad = new CylinderGeometry(radius, radius, 0.035, 18, 1, false, 2 * index, TAU - 0.5);
  c.mesh(lily, PADS[index % 3], pad, 0, 0, 0);
  if (index % 2 === 0) {
    const flower = c.group(lily, 0.2 * radius, 0.03, -0.1);
    for (let petal = 0; petal < PETALS; petal++) {
      const inner = petal % 2;
      const angle = (petal * TAU) / PETALS;
      const away = (inner ? 0.36 : 0.55) * radius;
      const tip: Point = [away * sin(angle), (inner ? 0.26 : 0.14) * radius, away * cos(angle)];
      const blade = ball(c, flower, inner ? 0xf7c3d2 : 0xee93b0, tip, 0.11, 0.05, 0.11, { far: true });
      blade.scale.set(0.17 * radius, 0.07 * radius, 0.34 * radius);
      blade.rotation.set(inner ? -1 : -0.5, angle, 0, 'YXZ');
    }
    ball(c, flower, 0xf6c851, [0, 0.22 * radius, 0], 0.12, 0.1, 0.12, { far: true });
  }
  withoutShadows(lily);
}
