// A hose that hangs between two points, whichever way they move.

import { type Mesh, type Object3D, QuadraticBezierCurve3, type Vector3 } from 'three';
import { spanRod } from '../../../../world/kit/drawn';
import { ease } from '../../../../world/kit/easing';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { withoutShadows } from '../../../../world/kit/shapes';

const SEGMENTS = 14;
/** Any lower, and the hose would run through the bench. */
const SAG = 0.19;

/** Hangs the hose between two points of the parent's space. Near the camera `endScale` makes its end thicker. */
export type HoseShaper = (from: Vector3, to: Vector3, endScale?: number) => void;

export function hangingHose(kit: MeshKit, parent: Object3D, colour: number, radius: number): HoseShaper {
  const segments = Array.from({ length: SEGMENTS }, (_, index): Mesh => {
    const segment = kit.cylinder(parent, colour, 0, 0, 0, radius, radius, 1);
    segment.name = `hose-segment-${index}`;
    return withoutShadows(segment);
  });
  return (from, to, endScale = 1) => {
    const low = from
      .clone()
      .lerp(to, 0.5)
      .setY(Math.min(from.y, to.y) - SAG);
    const curve = new QuadraticBezierCurve3(from, low, to);
    let start = from;
    segments.forEach((segment, index) => {
      const end = curve.getPoint((index + 1) / SEGMENTS);
      segment.scale.setScalar(1 + (endScale - 1) * ease(index / (SEGMENTS - 1)));
      spanRod(segment, start, end);
      start = end;
    });
  };
}
