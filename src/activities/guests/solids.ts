// The scenery that stands in a guest's way or sight.

import {
  type Box3,
  type Camera,
  InstancedMesh,
  Mesh,
  type Object3D,
  type Ray,
  Raycaster,
  SkinnedMesh,
  Vector3,
} from 'three';
import { isUnpickable } from '../../world/kit/shapes';
import { firstHit } from '../kits/firstHit';

/** A mesh that blocks, and its bounds in the world. */
export interface Solid {
  mesh: Mesh;
  box: Box3;
}

export interface SolidHit {
  mesh: Mesh;
  point: Vector3;
}

/** Guests and the small life around hide nobody: their roots bear this mark. */
export function alive<T extends Object3D>(animal: T): T {
  animal.userData.alive = true;
  return animal;
}

/** Everything opaque and visible under the root that is not alive. */
export function solidsUnder(root: Object3D): Solid[] {
  const found: Solid[] = [];
  root.updateWorldMatrix(true, true);
  const walk = (node: Object3D): void => {
    if (!node.visible || node.userData.alive) return;
    if (node instanceof Mesh && isOpaque(node)) found.push({ mesh: node, box: boundsOf(node) });
    node.children.forEach(walk);
  };
  walk(root);
  return found;
}

/** What a ray of this length meets first. */
export function firstSolid(
  solids: readonly Solid[],
  ray: Ray,
  length: number,
  camera: Camera,
): SolidHit | undefined {
  const entry = new Vector3();
  let far = length;
  let first: SolidHit | undefined;
  for (const { mesh, box } of solids) {
    if (!box.containsPoint(ray.origin)) {
      if (!ray.intersectBox(box, entry) || entry.distanceTo(ray.origin) > far) continue;
    }
    const point = hasOwnRays(mesh) ? ownHit(mesh, ray, camera) : firstHit(mesh, ray)?.point;
    const distance = point?.distanceTo(ray.origin) ?? Number.POSITIVE_INFINITY;
    if (distance > far) continue;
    far = distance;
    first = { mesh, point: point! };
  }
  return first;
}

/** Halos and painted skies hide nobody. */
function isOpaque(mesh: Mesh): boolean {
  return (
    !isUnpickable(mesh) &&
    [mesh.material].flat().every(({ transparent, depthTest }) => !transparent && depthTest)
  );
}

const hasOwnRays = (mesh: Mesh): mesh is InstancedMesh | SkinnedMesh =>
  mesh instanceof InstancedMesh || mesh instanceof SkinnedMesh;

function ownHit(mesh: Mesh, { origin, direction }: Ray, camera: Camera): Vector3 | undefined {
  const raycaster = new Raycaster(origin, direction);
  raycaster.camera = camera;
  return raycaster.intersectObject(mesh, false)[0]?.point;
}

function boundsOf(mesh: Mesh): Box3 {
  const shape = hasOwnRays(mesh) ? mesh : mesh.geometry;
  if (shape === mesh || !shape.boundingBox) shape.computeBoundingBox();
  return shape.boundingBox!.clone().applyMatrix4(mesh.matrixWorld);
}
