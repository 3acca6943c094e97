// The scenery that stands in a guest's way or sight, made quick to search with rays.

import {
  type Box3,
  type BufferAttribute,
  type BufferGeometry,
  type Camera,
  InstancedMesh,
  Mesh,
  type Object3D,
  Ray,
  Raycaster,
  SkinnedMesh,
  Vector3,
} from 'three';
import { MeshBVH } from 'three-mesh-bvh';
import { withQuickRays } from '../../world/kit/quickRays';

/** The meshes that block, and their bounds in the world, index for index. */
export interface SolidSet {
  meshes: Mesh[];
  boxes: Box3[];
}

/** Meshes of more triangles answer rays through a search tree. */
const LARGE_MESH = 500;

/** Guests and the small life around hide nobody: their roots bear this mark. */
export function alive<T extends Object3D>(animal: T): T {
  animal.userData.alive = true;
  return animal;
}

/**
 * Everything opaque and visible under the root that is not alive. The first ray that comes near a large
 * mesh makes its search tree, if `searchTrees` has not done so before.
 */
export function solidsUnder(root: Object3D): SolidSet {
  const found: SolidSet = { meshes: [], boxes: [] };
  root.updateWorldMatrix(true, true);
  const walk = (node: Object3D): void => {
    if (!node.visible || node.userData.alive) return;
    if (node instanceof Mesh && isOpaque(node)) {
      found.meshes.push(quickened(node));
      found.boxes.push(boundsOf(node));
    }
    node.children.forEach(walk);
  };
  walk(root);
  return found;
}

/** What a ray of this length hits, nearest first. */
export function castAt(
  { meshes, boxes }: SolidSet,
  origin: Vector3,
  direction: Vector3,
  length: number,
  camera: Camera,
) {
  const ray = new Ray(origin, direction);
  const entry = new Vector3();
  const near = meshes.filter((_, i) => {
    if (boxes[i].containsPoint(origin)) return true;
    return ray.intersectBox(boxes[i], entry) !== null && entry.distanceTo(origin) <= length;
  });
  if (near.length === 0) return [];
  const raycaster = new Raycaster(origin, direction, 0, length);
  raycaster.camera = camera;
  return raycaster.intersectObjects<Mesh>(near, false);
}

function isOpaque({ material }: Mesh): boolean {
  return [material].flat().every(({ transparent, depthTest }) => !transparent && depthTest);
}

function boundsOf(mesh: Mesh): Box3 {
  const shape = mesh instanceof InstancedMesh || mesh instanceof SkinnedMesh ? mesh : mesh.geometry;
  if (shape === mesh || !shape.boundingBox) shape.computeBoundingBox();
  return shape.boundingBox!.clone().applyMatrix4(mesh.matrixWorld);
}

/** The version of each large shape that its search tree was made of. */
const treeVersions = new WeakMap<BufferGeometry, number>();

function quickened(mesh: Mesh): Mesh {
  if (!isLarge(mesh)) return mesh;
  const { geometry } = mesh;
  const { version } = geometry.attributes.position as BufferAttribute;
  if (treeVersions.get(geometry) !== version) geometry.boundsTree?.refit();
  treeVersions.set(geometry, version);
  return withQuickRays(mesh);
}

function isLarge(mesh: Mesh): boolean {
  const { index, attributes } = mesh.geometry;
  const ownRays = mesh instanceof InstancedMesh || mesh instanceof SkinnedMesh;
  return !ownRays && (index ?? attributes.position).count > 3 * LARGE_MESH;
}

/**
 * Makes the search trees, one for each step after the first: all at once they would hold up a game's first picture, or
 * its play later.
 */
export function* searchTrees(find: () => SolidSet): Generator<void> {
  yield;
  for (const mesh of find().meshes) {
    if (mesh.geometry.boundsTree || !isLarge(mesh)) continue;
    mesh.geometry.boundsTree = new MeshBVH(mesh.geometry);
    yield;
  }
}
