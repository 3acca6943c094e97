import { ExtrudeGeometry, type Shape } from 'three';

/** A flat shape with softly rounded edges, lying in the x-y plane. */
export function thin(outline: Shape, depth: number): ExtrudeGeometry {
  return new ExtrudeGeometry(outline, {
    depth,
    bevelThickness: 0.012,
    bevelSize: 0.012,
    bevelSegments: 1,
    curveSegments: 8,
  });
}
