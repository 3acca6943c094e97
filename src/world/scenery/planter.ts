// The garden station: a planter with five flowers that nod in the wind.

import type { Object3D } from 'three';
import type { Animate } from '../types';
import { mapBox, mapGroup } from './mapMeshes';
import { flower } from './plants';

const COLOURS = [0xffb7bc, 0xffd681, 0xd4bbef];

export function planter(group: Object3D, animate: Animate): void {
  mapBox(group, 0xc0916a, 0, 1.03, 0, 2.1, 0.15, 1.1);
  for (let i = 0; i < 5; i++) {
    const bloom = mapGroup(group, -0.8 + 0.4 * i);
    flower(bloom, 0, 0, COLOURS[i % COLOURS.length], 0.21);
    animate(bloom, time => {
      bloom.rotation.z = 0.035 * Math.sin(1.1 * time + i);
    });
  }
}
