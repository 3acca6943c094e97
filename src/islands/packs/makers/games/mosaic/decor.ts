// The garden around the mosaic: trellises and a ring of stones.

import type { Object3D } from 'three';
import { ball } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import type { MakerDecor } from '../../setting/decor';
import { colour, LIGHT_WOOD } from '../../setting/furniture';

const { cos, PI, sin } = Math;

function trellis(kit: MeshKit, world: Object3D, x: number): void {
  const frame = kit.group(world, x, 0, -5);
  for (const side of SIDES) kit.box(frame, LIGHT_WOOD, 0.85 * side, 1.45, 0, 0.1, 3, 0.1, 0.03);
  for (const y of [0.5, 1.2, 1.9, 2.6]) kit.box(frame, LIGHT_WOOD, 0, y, 0.03, 1.8, 0.07, 0.06, 0.02);
  for (const px of [-0.3, 0.3]) kit.box(frame, LIGHT_WOOD, px, 1.45, -0.02, 0.07, 2.8, 0.06, 0.02);
  for (let k = 0; k < 10; k++) {
    const [px, py] = [0.75 * sin(2.1 * k), 0.45 + 0.24 * k];
    ball(kit, frame, k % 2 ? 0x7fa56e : 0x92b67e, [px, py, 0.08], 0.24, 0.17, 0.1);
    ball(kit, frame, colour(k), [px + 0.1, py + 0.06, 0.18], 0.1, 0.1, 0.06);
  }
}

export const decor: MakerDecor = {
  furnish(kit, world) {
    for (const side of SIDES) trellis(kit, world, 3.8 * side);
    for (let k = 0; k < 10; k++) {
      const angle = (k * PI) / 5;
      const stone = kit.cylinder(
        world,
        colour(k),
        3.3 * cos(angle),
        -0.02,
        -2 + 2.6 * sin(angle),
        0.3,
        0.34,
        0.08,
      );
      stone.scale.z = 0.8;
    }
  },
};
