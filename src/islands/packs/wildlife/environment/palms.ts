// Palms between the round trees: a slim, bent trunk under long arching fronds.

import { type BufferGeometry, type Group, SphereGeometry } from 'three';
import { ball, type Point, tubeAlong } from '../../../../world/kit/drawn';
import { TAU } from '../../../../world/kit/shapes';
import type { Glade } from './place';

const { cos, sin } = Math;

const PALMS = [
  { x: -10.4, z: -13.5, height: 5.6 },
  { x: 11, z: -12.5, height: 5 },
  { x: -6.6, z: -19.5, height: 6.4 },
  { x: 6.9, z: -20.5, height: 5.8 },
  { x: 14, z: -18, height: 6.2 },
  { x: -15, z: -19, height: 5.2 },
];
const FRONDS = 8;

export function palms({ kit, level }: Glade, forest: Group): void {
  const frond = archingFrond();
  PALMS.forEach(({ x, z, height }, index) => {
    const palm = kit.c.group(forest, x, level, z);
    const lean = index % 2 ? 0.9 : -0.7;
    const trunk: Point[] = [
      [0, 0, 0],
      [0.15 * lean, 0.45 * height, 0],
      [lean, height, 0.1],
    ];
    tubeAlong(kit.c, palm, 0x8a7350, trunk, 0.17, 10, 7);
    for (let k = 0; k < FRONDS; k++) {
      const leaf = kit.c.mesh(palm, k % 2 ? 0x4f8f5a : 0x6da655, frond, lean, height, 0.1);
      leaf.rotation.y = (k * TAU) / FRONDS + index;
      leaf.scale.set(2.3, 2.3 + 0.35 * sin(5 * k), 2.3);
    }
    for (let nut = 0; nut < 3; nut++) {
      const at: Point = [lean + 0.2 * cos(2.1 * nut), height - 0.18, 0.1 + 0.2 * sin(2.1 * nut)];
      ball(kit.c, palm, 0x7a5a3a, at, 0.15, 0.15, 0.15, { far: true });
    }
  });
}

/** A frond that is one unit long and grows from the origin along +z: it rises, then its tip hangs. */
function archingFrond(): BufferGeometry {
  const frond = new SphereGeometry(1, 6, 8).rotateX(Math.PI / 2);
  const { position } = frond.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), (position.getZ(i) + 1) / 2];
    const arch = 0.62 * z - 0.95 * z * z;
    position.setXYZ(i, 0.17 * x, arch + 0.02 * y - 0.09 * Math.abs(x), z);
  }
  frond.computeVertexNormals();
  return frond;
}
