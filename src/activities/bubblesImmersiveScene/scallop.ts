// The rippled halves of an open scallop shell.

import type { BufferGeometry } from 'three';
import type { Point } from '../../world/kit/drawn';
import { indexedGeometry } from '../../world/kit/shapes';

const { cos, PI, sin } = Math;

const SCALLOP_RINGS = 16;
const SCALLOP_SEGMENTS = 56;

/** The upper half stands up behind the hinge, the lower one lies in front of it. */
function scallopPoint(upper: boolean, ring: number, segment: number): Point {
  const r = ring / SCALLOP_RINGS;
  const angle = (segment / SCALLOP_SEGMENTS - 0.5) * PI;
  const ripple = cos(14 * angle);
  const radius = r * (1 + 0.045 * ripple * r ** 3);
  const relief = 0.028 * ripple * r;
  const x = 1.36 * radius * sin(angle);
  const along = radius * cos(angle);
  return upper
    ? [x, 0.3 + 2.12 * along, -0.76 + 0.68 * r ** 2 + relief]
    : [x, 0.2 + 0.19 * r ** 2 + relief, -0.7 + 1.86 * along];
}

export function scallopHalf(upper: boolean): BufferGeometry {
  const points: number[] = [];
  const triangles: number[] = [];
  for (let ring = 0; ring <= SCALLOP_RINGS; ring++) {
    for (let segment = 0; segment <= SCALLOP_SEGMENTS; segment++) {
      points.push(...scallopPoint(upper, ring, segment));
      if (ring === SCALLOP_RINGS || segment === SCALLOP_SEGMENTS) continue;
      const a = ring * (SCALLOP_SEGMENTS + 1) + segment;
      const b = a + SCALLOP_SEGMENTS + 1;
      // Seen from the front, both halves show their outer side to the light.
      const corners = [a, b, a + 1, b, b + 1, a + 1];
      triangles.push(...(upper ? corners.reverse() : corners));
    }
  }
  return indexedGeometry(points, triangles);
}

export function scallopEdge(upper: boolean): Point[] {
  return Array.from({ length: SCALLOP_SEGMENTS + 1 }, (_, segment) =>
    scallopPoint(upper, SCALLOP_RINGS, segment),
  );
}

/** `count` lines that run from near the hinge to the edge. */
export function scallopRibs(upper: boolean, count: number): Point[][] {
  return Array.from({ length: count }, (_, rib) => {
    const segment = Math.round((SCALLOP_SEGMENTS * (rib + 1)) / (count + 1));
    return Array.from({ length: SCALLOP_RINGS - 1 }, (_, ring) => scallopPoint(upper, ring + 2, segment));
  });
}
