// The garden station: a planter with five flowers that nod in the wind.

import type { Object3D } from 'three';
import type { Animate } from '../types';
import { mapCylinder, mapGroup, mapSphere } from './mapMeshes';
import { flower } from './plants';

const COLOURS = [0xffb7bc, 0xffd681, 0xd4bbef];

export function planter(group: Object3D, animate: Animate): void {
  mapCylinder(group, 0xc0916a, 0, 1.08, 0, 1, 0.92, 0.25).scale.set(1.2, 1, 0.65);
  mapSphere(group, 0x8cc47e, 0, 1.17, 0, 1.12, 0.12, 0.58);
  for (let i = 0; i < 5; i++) {
    const bloom = mapGroup(group, -0.8 + 0.4 * i);
    flower(bloom, 0, 0.25, COLOURS[i % COLOURS.length], 0.21);
    flower(bloom, 0, -0.25, COLOURS[(i + 1) % COLOURS.length], 0.21);
    animate(bloom, time => {
      bloom.rotation.z = 0.035 * Math.sin(1.1 * time + i);
    });
  }
}
