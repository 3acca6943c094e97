// A sweet in its paper.

import { ExtrudeGeometry, type Object3D, Shape, Vector2 } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS } from './puffs';

const { cos, sin } = Math;
const PAPER = 0xfff3dc;
/** The five outlines, each about 1 in radius: round, with four corners, star, heart and clover. */
const BONBONS: readonly ((angle: number) => readonly [x: number, y: number])[] = [
  angle => lobes(angle, 0, 0),
  angle => lobes(angle + TAU / 8, 4, 0.14),
  angle => lobes(angle - TAU / 4, 5, 0.22),
  angle => [
    1.08 * sin(angle) ** 3,
    0.9 * cos(angle) - 0.35 * cos(2 * angle) - 0.14 * cos(3 * angle) - 0.07 * cos(4 * angle) + 0.1,
  ],
  angle => lobes(angle - TAU / 4, 3, 0.2),
];
const BONBON = { corners: 30, radius: 0.25, depth: 0.14, bevel: 0.07, rim: 0.05 };

const lobes = (angle: number, count: number, deep: number): readonly [number, number] => {
  const radius = 1 + deep * cos(count * angle);
  return [radius * cos(angle), radius * sin(angle)];
};

/** How the model "seed" shows a sort of sweet: each has its own colour and its own form. */
export const bonbonLook = (sort: number) => ({ color: SKY_COLORS[sort], variant: sort + 1 });

/** A sweet in twisted paper. Its form tells it from other sweets, also for those who cannot tell the colours. */
export function bonbon(kit: MeshKit, group: Object3D, colour: number, form: number): void {
  const { corners, radius, depth, bevel, rim } = BONBON;
  const shape = (size: number) => {
    const angles = Array.from({ length: corners }, (_, i) => (i * TAU) / corners);
    return new Shape(
      angles.map(angle => new Vector2(...BONBONS[form % BONBONS.length](angle)).multiplyScalar(size)),
    );
  };
  const bevels = { bevelThickness: bevel, bevelSize: bevel, bevelSegments: 2 };
  kit.mesh(group, colour, new ExtrudeGeometry(shape(radius), { depth, ...bevels }), 0, 0, -depth / 2);
  // A rim of paper shows around the sweet, so that two of one colour do not run into each other.
  const paper = new ExtrudeGeometry(shape(radius + bevel + rim), { depth: 0.05, bevelEnabled: false });
  kit.mesh(group, PAPER, paper, 0, 0, -depth / 2 - 0.02);
  kit.sphere(group, 0xffffff, -0.09, 0.13, depth / 2 + bevel, 0.06, 0.04, 0.02).rotation.z = 0.5;
  for (const side of SIDES)
    kit.cone(group, PAPER, 0.4 * side, 0, 0, 0.15, 0.24).rotation.z = (side * Math.PI) / 2;
}
