// Answers rays against big merged meshes through a search tree, made when the first ray comes near.

import { type Intersection, type Mesh, type Raycaster, Sphere } from 'three';
import { acceleratedRaycast, MeshBVH } from 'three-mesh-bvh';

const around = new Sphere();

function treeRaycast(this: Mesh, raycaster: Raycaster, hits: Intersection[]): void {
  const { geometry } = this;
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  around.copy(geometry.boundingSphere!).applyMatrix4(this.matrixWorld);
  if (!raycaster.ray.intersectsSphere(around)) return;
  geometry.boundsTree ??= new MeshBVH(geometry);
  acceleratedRaycast.call(this, raycaster, hits);
}

export function withQuickRays<T extends Mesh>(mesh: T): T {
  mesh.raycast = treeRaycast;
  return mesh;
}
