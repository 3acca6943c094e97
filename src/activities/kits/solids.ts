// Finds what is solid in a scene: it can hide a guest, stand in its way, or be the ground under a thing.

import {
  type Box3,
  type Camera,
  InstancedMesh,
  type Material,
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

interface SolidHit {
  mesh: Mesh;
  point: Vector3;
}

/** Marks an animal, with everything on it, as something that is never solid. */
export function alive<T extends Object3D>(animal: T): T {
  animal.userData.alive = true;
  return animal;
}

/** All opaque and visible meshes under the root, except those marked by `alive`. */
export function solidsUnder(root: Object3D): Solid[] {
  root.updateWorldMatrix(true, true);
  return solidsAsPlaced(root);
}

/** The same, for a root whose world transforms are up to date. */
export function solidsAsPlaced(root: Object3D): Solid[] {
  const found: Solid[] = [];
  const walk = (node: Object3D): void => {
    if (!node.visible || node.userData.alive) return;
    if (isSolid(node)) found.push({ mesh: node, box: boundsOf(node) });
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
export function isSolid(part: Object3D): part is Mesh {
  if (!(part instanceof Mesh) || isUnpickable(part)) return false;
  const { material } = part;
  return Array.isArray(material) ? material.every(isOpaque) : isOpaque(material);
}

const isOpaque = ({ transparent, depthTest }: Material) => !transparent && depthTest;

/** Copies and skins are drawn elsewhere than their geometry says, so they find rays by themselves. */
export const hasOwnRays = (mesh: Mesh): mesh is InstancedMesh | SkinnedMesh =>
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
