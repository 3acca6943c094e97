// Merges the map's still scenery into a few meshes, so that a whole sea of islands takes few draw calls.

import { type BufferGeometry, Group, InstancedMesh, type Material, Mesh, type Object3D } from 'three';
import { breathe } from '../../core/breathe';
import { withQuickRays } from '../kit/firstHit';
import { joinShapes } from '../kit/joinShapes';
import { isMesh, isUnpickable, makeUnpickable } from '../kit/shapes';

/** What the map writes on a mesh for its hit test: the place or the animal that a tap on it chooses. */
export interface PickIds {
  landmark?: string;
  wildlife?: string;
}

interface Bucket {
  root: Object3D;
  meshes: Mesh[];
}

interface MergeableMap {
  readonly scene: Object3D;
  readonly root: Object3D;
  readonly under: Object3D;
  readonly animated: ReadonlySet<Object3D>;
  pickables: Mesh[];
}

export async function batchStaticMeshes(map: MergeableMap): Promise<void> {
  map.scene.updateMatrixWorld(true);
  await mergeStill([map.root, map.under], map.animated);
  map.pickables = [];
  map.scene.traverse(object => {
    const { landmark, wildlife } = object.userData as PickIds;
    if (isMesh(object) && (landmark || wildlife) && !isUnpickable(object)) map.pickables.push(object);
  });
}

/**
 * Merges whatever stands still under the roots. A moving object is not merged, but what stands still on it is, and
 * moves with it. World transforms must be up to date.
 */
export async function mergeStill(roots: readonly Object3D[], moving: ReadonlySet<Object3D>): Promise<void> {
  const buckets = new Map<string, Bucket>();
  const collect = (parent: Object3D, root: Object3D) => {
    for (const child of parent.children) {
      // Hidden parts are not merged, since they may be shown later.
      if (moving.has(child)) collect(child, child);
      else if (child.visible) {
        if (isMesh(child) && !(child instanceof InstancedMesh) && !Array.isArray(child.material)) {
          const key = bucketKey(child, child.material, root);
          const bucket = buckets.get(key);
          if (bucket) bucket.meshes.push(child);
          else buckets.set(key, { root, meshes: [child] });
        }
        collect(child, root);
      }
    }
  };
  for (const root of roots) collect(root, root);
  for (const { root, meshes } of buckets.values()) {
    if (meshes.length < 2) continue;
    await breathe();
    mergeBucket(root, meshes);
  }
}

function bucketKey(mesh: Mesh, material: Material, root: Object3D): string {
  const { landmark, wildlife } = mesh.userData as PickIds;
  return [
    root.id,
    material.id,
    landmark,
    wildlife,
    mesh.castShadow,
    mesh.receiveShadow,
    mesh.renderOrder,
    isUnpickable(mesh),
  ].join();
}

function mergeBucket(root: Object3D, meshes: readonly Mesh[]): void {
  const [first] = meshes;
  const geometry = mergedGeometry(root, meshes, first.material as Material);
  if (!geometry) return;

  const merged = new Mesh(geometry, first.material);
  merged.castShadow = first.castShadow;
  merged.receiveShadow = first.receiveShadow;
  merged.renderOrder = first.renderOrder;
  const { landmark, wildlife } = first.userData as PickIds;
  merged.userData = { landmark, wildlife };
  if (isUnpickable(first)) makeUnpickable(merged);
  else withQuickRays(merged);
  for (const mesh of meshes) {
    if (mesh.children.length > 0) mesh.parent?.add(holderOf(mesh));
    mesh.removeFromParent();
    mesh.geometry.dispose();
  }
  root.add(merged);
}

/** A group that takes the place of a merged mesh and carries its children. */
function holderOf(mesh: Mesh): Group {
  const holder = new Group();
  holder.position.copy(mesh.position);
  holder.quaternion.copy(mesh.quaternion);
  holder.scale.copy(mesh.scale);
  return holder.add(...mesh.children);
}

/** All shapes joined in the root's frame, or undefined if one of them lacks something that the material draws with. */
function mergedGeometry(
  root: Object3D,
  meshes: readonly Mesh[],
  material: Material,
): BufferGeometry | undefined {
  const attributes = ['position', 'normal'];
  if (material.vertexColors) attributes.push('color');
  if ('map' in material && material.map) attributes.push('uv');
  if (!meshes.every(({ geometry }) => attributes.every(name => geometry.hasAttribute(name)))) return;
  const merged = joinShapes(root, meshes, attributes);
  merged.computeBoundingSphere();
  return merged;
}
