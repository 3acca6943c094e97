// The music station: a big old tree with small birds circling through its crown.

import type { Object3D } from 'three';
import { withoutShadows } from '../kit/shapes';
import type { Animate } from '../types';
import { mapCylinder, mapGroup, mapSphere } from './mapMeshes';

const CROWNS = [
  [0, 2.65, 0, 1.12],
  [-0.85, 2.2, 0.22, 0.85],
  [0.85, 2.35, 0.18, 0.9],
  [0, 3.35, -0.15, 0.85],
  [-0.25, 2.35, -0.75, 0.8],
  [0.15, 2.2, 0.75, 0.78],
] as const;
const BIRDS = 9;
const BIRD_COLOURS = [0xffe9a1, 0xffc9df, 0xf7f3cf];

export function musicTree(group: Object3D, animate: Animate): void {
  mapCylinder(group, 0xae785a, 0, 0.9, 0, 0.32, 0.48, 1.8);
  mapCylinder(group, 0xae785a, 0.38, 1.6, 0, 0.13, 0.18, 1.4).rotation.z = -0.65;
  for (const [x, y, z, r] of CROWNS)
    mapSphere(group, z === -0.75 ? 0x6eab90 : 0x8fc4a7, x, y, z, r, 0.92 * r, 0.95 * r);

  for (let i = 0; i < BIRDS; i++) {
    const bird = mapGroup(group);
    mapSphere(bird, BIRD_COLOURS[i % BIRD_COLOURS.length], 0, 0, 0, 0.1);
    for (const side of [-1, 1]) mapSphere(bird, 0xffffff, 0.07 * side, 0, 0, 0.075, 0.025, 0.04);
    withoutShadows(bird);
    animate(bird, time => {
      const way = 0.5 * time + 2.4 * i;
      bird.position.set(1.8 * Math.cos(way), 2.1 + 0.6 * Math.sin(time + 2.4 * i), 1.4 * Math.sin(way));
    });
  }
}
