// Finds the scenery that hides a guest or stands in its way.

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
import { firstHit } from '../../world/kit/firstHit';
import { isUnpickable } from '../../world/kit/shapes';

/** A mesh that blocks, and its bounds in the world. */
export interface Solid {
  mesh: Mesh;
  box: Box3;
}

export interface SolidHit {
  mesh: Mesh;
  point: Vector3;
}

/** Marks an animal, with everything on it, as something that never hides a guest or stands in its way. */
export function alive<T extends Object3D>(animal: T): T {
  animal.userData.alive = true;
  return animal;
}

/** All opaque and visible meshes under the root, except those marked by `alive`. */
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

/** The first solid that a ray of this length hits. */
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

/** Halos and painted skies are not solid. */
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
