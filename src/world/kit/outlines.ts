// The outlines of islands and other closed shapes: how far each reaches in every direction.

import { modulo } from './modulo';
import { seededRandom } from './random';
import { TAU } from './shapes';

/** The radius of a closed shape at an angle; the point lies at (r cos a, r sin a) in x and z. */
export type Outline = (angle: number) => number;

/** A polygon with uneven corners and straight edges. */
export function seededOutline(radius: number, count: number, jitter: number, seed = 1): Outline {
  const draw = seededRandom(seed);
  const radii = Array.from({ length: count }, () => radius + (draw() - 0.5) * 2 * jitter);
  const step = TAU / count;
  const corner = (index: number, angle: number) => {
    const r = radii[index % count];
    return { x: r * Math.cos(angle), z: r * Math.sin(angle) };
  };
  return angle => {
    const a = modulo(angle, TAU);
    const side = Math.floor(a / step);
    const from = corner(side, side * step);
    const to = corner(side + 1, (side + 1) * step);
    const edge = { x: to.x - from.x, z: to.z - from.z };
    const across = Math.cos(a) * edge.z - Math.sin(a) * edge.x;
    if (Math.abs(across) < 1e-9) return radii[side % count];
    return (from.x * edge.z - from.z * edge.x) / across;
  };
}

/** Ripples, each [amplitude, frequency, phase], on a circle or on another outline. */
export function harmonicOutline(
  base: number | Outline,
  ...terms: readonly (readonly [amplitude: number, frequency: number, phase: number])[]
): Outline {
  return angle =>
    terms.reduce(
      (radius, [amplitude, frequency, phase]) => radius + amplitude * Math.sin(angle * frequency + phase),
      typeof base === 'number' ? base : base(angle),
    );
}

/** An ellipse reaching a along x and b along z. */
export function ellipseOutline(a: number, b: number): Outline {
  return angle => (a * b) / Math.hypot(b * Math.cos(angle), a * Math.sin(angle));
}

/** A rounded square for power 4, a circle for power 2. */
export function superellipseOutline(radius: number, power = 4, rotation = 0): Outline {
  return angle => {
    const x = Math.abs(Math.cos(angle - rotation)) ** power;
    const z = Math.abs(Math.sin(angle - rotation)) ** power;
    return radius / (x + z) ** (1 / power);
  };
}
