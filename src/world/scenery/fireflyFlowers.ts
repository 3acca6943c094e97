// The fireflies station: a stump and three big flowers, a firefly over each.

import type { Object3D } from 'three';
import { withoutShadows } from '../kit/shapes';
import type { Animate } from '../types';
import { mapCylinder, mapGroup, mapSphere } from './mapMeshes';
import { flower } from './plants';

const HOVER_HEIGHT = 1.82;
/** The turn that brings their faces towards the map's camera. */
const TO_CHILD = 0.56;
const FLOWERS = [
  { x: -0.58, z: 0.12, petals: 0xf2cc69, glow: 0xffe08c },
  { x: 0, z: -0.32, petals: 0xd997ca, glow: 0xf6c2ec },
  { x: 0.58, z: 0.12, petals: 0x80bbdf, glow: 0xc5e9ff },
];

/** `groundAt` tells how high the island lies at a point of the group. */
export function fireflyFlowers(
  group: Object3D,
  animate: Animate,
  groundAt: (x: number, z: number) => number,
): void {
  const top = 1.24;
  const foot = groundAt(0, 0.2) - 0.02;
  mapCylinder(group, 0xa77a58, 0, (top + foot) / 2, 0.2, 0.25, 0.29, top - foot);
  FLOWERS.forEach(({ x, z, petals, glow }, i) => {
    flower(group, x, z, petals, 0.28, groundAt(x, z));
    const firefly = mapGroup(group);
    firefly.rotation.y = TO_CHILD;
    mapSphere(firefly, 0xc99a6b, 0, 0.09, 0, 0.1);
    mapSphere(firefly, glow, 0, -0.07, 0, 0.09, 0.13, 0.09);
    for (const side of [-1, 1]) {
      mapSphere(firefly, 0xf2f5e9, 0.14 * side, 0.05, -0.03, 0.12, 0.035, 0.06);
      mapSphere(firefly, 0x3b3533, 0.04 * side, 0.13, 0.082, 0.022);
    }
    withoutShadows(firefly);
    animate(firefly, time => {
      firefly.position.set(
        x + 0.12 * Math.sin(0.8 * time + i),
        HOVER_HEIGHT + 0.1 * Math.sin(time + i),
        z + 0.12 * Math.cos(0.8 * time + i),
      );
    });
  });
}
