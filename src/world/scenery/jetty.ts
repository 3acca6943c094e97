// The jetty that leads from the beach to the ship, its flag in the wind.

import type { Object3D } from 'three';
import type { Animate } from '../types';
import { mapBox, mapCylinder, mapGroup } from './mapMeshes';

/** The posts reach below the water. */
const POST_FOOT = -0.3;
const POST_TOP = 0.92;

export function jetty(parent: Object3D, x: number, z: number, animate: Animate): void {
  const root = mapGroup(parent, x, 0, z);
  for (let i = 0; i < 5; i++) mapBox(root, 0xc39873, 0, 0.42, 0.35 * i, 1.6, 0.14, 0.28);
  for (const side of [-0.68, 0.68])
    mapCylinder(root, 0xa87d5d, side, (POST_TOP + POST_FOOT) / 2, 1.5, 0.07, 0.09, POST_TOP - POST_FOOT);

  const pole = mapGroup(root, 0.68, POST_TOP, 1.5);
  mapCylinder(pole, 0xa87d5d, 0, 0.4, 0, 0.03, 0.035, 0.8);
  const flag = mapGroup(pole, 0, 0.66);
  mapBox(flag, 0xf09aa8, 0.24, 0, 0, 0.46, 0.24, 0.03);
  animate(flag, time => {
    flag.rotation.y = -0.6 + 0.28 * Math.sin(1.7 * time);
  });
}
