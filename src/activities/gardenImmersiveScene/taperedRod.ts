import { type Mesh, type Object3D, Vector3 } from 'three';
import type { ActivityStage, Point3 } from '../ActivityStage';

/** A straight stick with a thick and a thin end. */
export function taperedRod(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  from: Point3,
  to: Point3,
  thick: number,
  thin: number,
): Mesh {
  const start = new Vector3(...from);
  const way = new Vector3(...to).sub(start);
  const { x, y, z } = start.clone().addScaledVector(way, 0.5);
  const rod = stage.cylinder(parent, colour, x, y, z, thin, thick, way.length());
  rod.quaternion.setFromUnitVectors(new Vector3(0, 1, 0), way.normalize());
  return rod;
}
