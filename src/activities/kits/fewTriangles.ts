// Shapes for what is small on the screen or stands in numbers: they do with few triangles.

import { CylinderGeometry, type Mesh, type Object3D, TorusGeometry, Vector3 } from 'three';
import type { MeshMaker, Point } from '../../world/kit/drawn';
import { roundedBoxGeometry } from '../../world/kit/roundedBox';

/** A plank, a post, a tile: a box with softened edges. */
export function plank(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  [w, h, d]: Point,
  radius = 0.03,
): Mesh {
  return maker.mesh(parent, colour, roundedBoxGeometry(w, h, d, radius, 'coarse'), x, y, z);
}

/** A straight stick with open ends, perhaps thinner at the far one. */
export function taperedRod(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  from: Point,
  to: Point,
  thick: number,
  thin = thick,
): Mesh {
  const start = new Vector3(...from);
  const way = new Vector3(...to).sub(start);
  const { x, y, z } = start.clone().addScaledVector(way, 0.5);
  const rod = maker.mesh(
    parent,
    colour,
    new CylinderGeometry(thin, thick, way.length(), 10, 1, true),
    x,
    y,
    z,
  );
  rod.quaternion.setFromUnitVectors(new Vector3(0, 1, 0), way.normalize());
  return rod;
}

/** Lies flat. */
export function ring(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  radius: number,
  thickness: number,
): Mesh {
  const torus = maker.mesh(parent, colour, new TorusGeometry(radius, thickness, 6, 26), x, y, z);
  torus.rotation.x = Math.PI / 2;
  return torus;
}
