// Answers rays against big merged meshes through a search tree, made when the first ray comes near.

import { type Intersection, Mesh, type Raycaster, Sphere } from 'three';

/** The start does not wait for the library. Without it a ray takes its time. */
let trees: Pick<typeof import('three-mesh-bvh'), 'MeshBVH' | 'acceleratedRaycast'> | undefined;

async function fetchTrees(): Promise<void> {
  try {
    // Named one by one: the build leaves out the rest.
    const { MeshBVH, acceleratedRaycast } = await import('three-mesh-bvh');
    trees = { MeshBVH, acceleratedRaycast };
  } catch {}
}
fetchTrees();

const around = new Sphere();

function treeRaycast(this: Mesh, raycaster: Raycaster, hits: Intersection[]): void {
  if (!trees) return Mesh.prototype.raycast.call(this, raycaster, hits);
  const { geometry } = this;
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  around.copy(geometry.boundingSphere!).applyMatrix4(this.matrixWorld);
  if (!raycaster.ray.intersectsSphere(around)) return;
  geometry.boundsTree ??= new trees.MeshBVH(geometry);
  trees.acceleratedRaycast.call(this, raycaster, hits);
}

export function withQuickRays<T extends Mesh>(mesh: T): T {
  mesh.raycast = treeRaycast;
  return mesh;
}
