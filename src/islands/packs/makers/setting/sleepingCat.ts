import type { Object3D } from 'three';
import { ball, type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';

const CREAM = 0xfaf0d8;

/** A cat that sleeps on the origin, its face towards the child. */
export function sleepingCat(kit: MeshKit, cat: Object3D): void {
  cat.name = 'sleeping-cat';
  cat.rotation.y = -0.35;
  const [fur, stripe] = [0xeda35a, 0xcf7f3d];
  ball(kit, cat, fur, [0.05, 0.2, -0.02], 0.4, 0.23, 0.3);
  for (const x of [-0.06, 0.1, 0.26]) ball(kit, cat, stripe, [x, 0.3, -0.02], 0.035, 0.14, 0.22);
  ball(kit, cat, fur, [-0.27, 0.22, 0.16], 0.2, 0.17, 0.18);
  ball(kit, cat, CREAM, [-0.29, 0.16, 0.31], 0.09, 0.06, 0.05);
  for (const side of SIDES) {
    kit.cone(cat, fur, -0.27 + 0.12 * side, 0.4, 0.14, 0.07, 0.13);
    const lid = kit.torus(cat, 0x4a3a30, -0.28 + 0.08 * side, 0.24, 0.325, 0.03, 0.008);
    lid.scale.y = 0.5;
  }
  const tail: Point[] = [
    [0.4, 0.1, 0.02],
    [0.34, 0.08, 0.26],
    [0.08, 0.08, 0.34],
    [-0.08, 0.08, 0.33],
  ];
  tubeAlong(kit, cat, stripe, tail, 0.06, 12, 6);
}
