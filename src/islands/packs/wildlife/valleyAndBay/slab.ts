// A flat piece of land, ice or water with a soft outline and a rounded edge.

import type { Mesh, Object3D } from 'three';
import { coastMesh } from '../../../../world/kit/coastline';
import type { Point } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { ellipseOutline, harmonicOutline } from '../../../../world/kit/outlines';

/** `at` is the middle of its foot; the seed varies the outline. */
export function slab(
  c: MeshKit,
  parent: Object3D,
  colour: number,
  at: Point,
  [length, height, width]: Point,
  seed = 0,
): Mesh {
  const ripple = 0.07 * Math.min(length, width);
  const outline = harmonicOutline(
    ellipseOutline(length, width),
    [ripple, 3, seed],
    [ripple / 2, 5, 2 * seed],
  );
  const edge = Math.min(0.05, height / 3);
  const rings = [
    [1, 0, -edge],
    [1, height - edge],
    [1, height, -edge],
  ] as const;
  const mesh = coastMesh(c, parent, colour, outline, rings, true, 28);
  mesh.position.set(...at);
  mesh.name = '';
  return mesh;
}
