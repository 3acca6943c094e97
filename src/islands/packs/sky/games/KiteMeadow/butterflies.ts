// Three butterflies that dance over the meadow.

import type { Object3D } from 'three';
import { buildButterfly } from '../../../../../activities/ambient/flyers';
import { hide, type IdleMotion } from '../../../../../activities/ambient/idleMotions';
import type { ShapeKit } from '../../../../../activities/ambient/shapeKit';

const { sin, cos, atan2 } = Math;

/** x, y, z and colour. */
const CENTRES = [
  [-5.5, 1.1, -4, 0xf6e08d],
  [5.5, 1.1, -3, 0xb9d6f2],
  [-2, 1.1, -9.5, 0xf2b6cf],
] as const;

export function butterflies(kit: ShapeKit, parent: Object3D): IdleMotion {
  const all = CENTRES.map(([, , , colour]) => buildButterfly(kit, parent, colour, 2.2));
  return {
    update(t) {
      all.forEach(({ group, wings }, k) => {
        const [x, y, z] = CENTRES[k];
        const m = 0.7 * t + 2.1 * k;
        group.visible = true;
        group.position.set(x + 1.1 * sin(m), y + 0.35 * sin(2.3 * m), z + 0.7 * sin(1.6 * m));
        group.rotation.y = atan2(-1.1 * cos(1.6 * m), 1.1 * cos(m));
        const flap = 0.9 * sin(15 * t + 2.1 * k);
        wings[0].rotation.x = flap;
        wings[1].rotation.x = -flap;
      });
    },
    rest: () => hide(all.map(({ group }) => group)),
  };
}
