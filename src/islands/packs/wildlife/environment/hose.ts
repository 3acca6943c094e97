// A hose that hangs between two points, whichever way they move.

import { type Mesh, type Object3D, QuadraticBezierCurve3, type Vector3 } from 'three';
import { spanRod } from '../../../../world/kit/drawn';
import { ease } from '../../../../world/kit/easing';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { withoutShadows } from '../../../../world/kit/shapes';

const SEGMENTS = 14;
/** Any lower, and the hose would run through the bench. */
const SAG = 0.19;

/**
 * Hangs the hose between two points of the parent's space. A nozzle in the child's hand is near the camera (`eye`) and so much
 * smaller (`endScale`). The hose follows it there, but looks as if it hung down beside the tap.
 */
export type HoseShaper = (from: Vector3, to: Vector3, endScale?: number, eye?: Vector3) => void;

export function hangingHose(kit: MeshKit, parent: Object3D, colour: number, radius: number): HoseShaper {
  const segments = Array.from({ length: SEGMENTS }, (_, index): Mesh => {
    const segment = kit.cylinder(parent, colour, 0, 0, 0, radius, radius, 1);
    segment.name = `hose-segment-${index}`;
    return withoutShadows(segment);
  });
  return (from, to, endScale = 1, eye = to) => {
    const end = towards(eye, to, 1 / endScale);
    const low = from
      .clone()
      .lerp(end, 0.5)
      .setY(Math.min(from.y, end.y) - SAG);
    const curve = new QuadraticBezierCurve3(from, low, end);
    let start = from;
    segments.forEach((segment, index) => {
      const size = 1 + (endScale - 1) * ease(index / (SEGMENTS - 1));
      const next = towards(eye, curve.getPoint((index + 1) / SEGMENTS), size);
      segment.scale.setScalar(size);
      spanRod(segment, start, next);
      start = next;
    });
  };
}

/** Moves a point along its line of sight: it looks the same there if its size changes as much. */
const towards = (eye: Vector3, point: Vector3, part: number) => eye.clone().lerp(point, part);
