// Parts of the reef's stations, the models on the map that lead to its games. Each game builds its own, in its folder.

import type { Group, Object3D } from 'three';
import { ball, type Point, tubeAlong } from '../../world/kit/drawn';
import { createMeshKit } from '../../world/kit/meshKit';
import type { Animate } from '../../world/types';

export interface ReefStation {
  /** The pedestal's size. */
  width: number;
  depth: number;
  labelHeight: number;
  build(group: Group, animate: Animate): void;
}

export const kit = createMeshKit({ batch: true });

/** A tube with round ends along a smooth curve. */
export function tube(parent: Object3D, colour: number, radius: number, points: readonly Point[]): void {
  tubeAlong(kit, parent, colour, points, radius, 20);
  ball(kit, parent, colour, points[0], radius);
  ball(kit, parent, colour, points[points.length - 1], radius);
}

export function wideEyes(parent: Object3D, x: number, y: number, z: number): void {
  for (const side of [-0.17, 0.17]) {
    ball(kit, parent, 0xffefcf, [x + side, y, z], 0.1);
    ball(kit, parent, 0x34535c, [x + side, y, z + 0.075], 0.046);
  }
}
