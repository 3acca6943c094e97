import { type Object3D, Vector3 } from 'three';

const UP = new Vector3(0, 1, 0);
const way = new Vector3();

/** Lays a rod that is built one unit long along y between two points of its parent. */
export function spanRod(rod: Object3D, from: Vector3, to: Vector3): void {
  way.subVectors(to, from);
  rod.position.addVectors(from, to).multiplyScalar(0.5);
  rod.scale.y = way.length();
  rod.quaternion.setFromUnitVectors(UP, way.normalize());
}
