// Where the grove's lanterns, perches and controls stand, and where the child looks from, for each shape of screen.

import type { Point } from '../../world/kit/drawn';
import type { PerspectiveView } from '../ActivityStage';

/** Screens with a smaller width-to-height ratio are narrow. */
const NARROW = 0.72;
const WIDE = 1.6;
const TARGET: Point = [0, 3, -5];

interface GroveLayout {
  /** For each lantern: x, the height of its stem, z. */
  lanterns: readonly Point[];
  /** Where the three fireflies wait. */
  sources: readonly Point[];
  controls: readonly Point[];
}

export function groveCamera(W: number, H: number): PerspectiveView {
  const view = { target: TARGET, far: 170, shadowSpan: 27 };
  return W / H < NARROW
    ? { ...view, position: [0, 8.8, 22], fov: 52 }
    : { ...view, position: [0, 9.8, 20], fov: 49 };
}

export function groveLayout(W: number, H: number): GroveLayout {
  const narrow = W / H < NARROW;
  const wide = W / H > WIDE;
  const spread = narrow ? 1 : wide ? 1.65 : 1.2;
  // On wide screens the fireflies wait farther apart, or the first would hide the nearest lantern.
  const perch = narrow ? 2.4 : wide ? 5 : 3.3;
  const lanterns: Point[] = [
    [-2.4, 1.65, 3.2],
    [2.15, 1.85, -0.5],
    [-2.3, 1.8, -4.7],
    [wide ? 4.1 : 2.9, 1.95, -8.8],
    [wide ? -5 : -2.3, 2.15, -12.9],
    [0.8, 2.4, -17],
  ];
  return {
    lanterns: lanterns.map(([x, stem, z]) => [x * spread, stem, z]),
    sources: [-perch, 0, perch].map(x => [x, 2.3, 7.7]),
    controls: [-1.6, 1.6].map(x => [x, 1.5, 8.2]),
  };
}
