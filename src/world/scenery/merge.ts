// Merges the map's still scenery into a few meshes, so that a whole sea of islands takes few draw calls.

import {
  type BufferGeometry,
  Float32BufferAttribute,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  type Object3D,
} from 'three';
import { mergeGeometries } from 'three/examples/jsm/utils/BufferGeometryUtils.js';
import { withQuickRays } from '../kit/quickRays';
import { isMesh, isUnpickable, makeUnpickable } from '../kit/shapes';

/** What the map writes on a mesh for its hit test: the place or the animal that a tap on it chooses. */
export interface PickIds {
  landmark?: string;
  wildlife?: string;
}

/** The attributes that every merged geometry has; colours come with painted ones. */
const KEPT_ATTRIBUTES = new Set(['position', 'normal', 'uv', 'color']);

interface Bucket {
  root: Object3D;
  meshes: Mesh[];
}

export interface MergeableMap {
  readonly scene: Object3D;
  readonly root: Object3D;
  readonly under: Object3D;
  readonly animated: ReadonlySet<Object3D>;
  pickables: Mesh[];
}

export function batchStaticMeshes(map: MergeableMap): void {
  map.scene.updateMatrixWorld(true);
  mergeStill([map.root, map.under], map.animated);
  map.pickables = [];
  map.scene.traverse(object => {
    const { landmark, wildlife } = object.userData as PickIds;
    if (isMesh(object) && (landmark || wildlife) && !isUnpickable(object)) map.pickables.push(object);
  });
}

/** World transforms must be up to date. A moving object is never merged; what stands still on it moves with it. */
export function mergeStill(roots: readonly Object3D[], moving: ReadonlySet<Object3D>): void {
  const buckets = new Map<string, Bucket>();
  const collect = (parent: Object3D, root: Object3D) => {
    for (const child of parent.children) {
      // Hidden parts stay as they are, for whoever shows them one day.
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
  for (const { root, meshes } of buckets.values()) if (meshes.length > 1) mergeBucket(root, meshes);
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
  const toRoot = root.matrixWorld.clone().invert();
  const copies = meshes.map(mesh =>
    bakedCopy(mesh.geometry, new Matrix4().multiplyMatrices(toRoot, mesh.matrixWorld)),
  );
  const colours = copies.filter(copy => copy.hasAttribute('color')).length;
  const geometry = colours === 0 || colours === copies.length ? mergeGeometries(copies) : null;
  for (const copy of copies) copy.dispose();
  if (!geometry) return;

  const [first] = meshes;
  const merged = new Mesh(geometry, first.material);
  merged.castShadow = first.castShadow;
  merged.receiveShadow = first.receiveShadow;
  merged.renderOrder = first.renderOrder;
  const { landmark, wildlife } = first.userData as PickIds;
  merged.userData = { landmark, wildlife };
  if (isUnpickable(first)) makeUnpickable(merged);
  else withQuickRays(merged);
  geometry.computeBoundingSphere();
  for (const mesh of meshes) {
    if (mesh.children.length > 0) mesh.parent?.add(holderOf(mesh));
    mesh.removeFromParent();
    mesh.geometry.dispose();
  }
  root.add(merged);
}

/** Takes the place of a mesh that carried others. */
function holderOf(mesh: Mesh): Group {
  const holder = new Group();
  holder.position.copy(mesh.position);
  holder.quaternion.copy(mesh.quaternion);
  holder.scale.copy(mesh.scale);
  return holder.add(...mesh.children);
}

/** A copy in the merge root's frame, with the attributes that all copies share and with its outside outside. */
function bakedCopy(source: BufferGeometry, transform: Matrix4): BufferGeometry {
  const copy = source.clone();
  for (const name of Object.keys(copy.attributes)) if (!KEPT_ATTRIBUTES.has(name)) copy.deleteAttribute(name);
  const { count } = copy.getAttribute('position');
  if (!copy.hasAttribute('normal')) copy.computeVertexNormals();
  if (!copy.hasAttribute('uv'))
    copy.setAttribute('uv', new Float32BufferAttribute(new Float32Array(count * 2), 2));
  const index = copy.index ? [...copy.index.array] : Array.from({ length: count }, (_, i) => i);
  if (transform.determinant() < 0)
    for (let i = 0; i < index.length; i += 3) [index[i], index[i + 1]] = [index[i + 1], index[i]];
  copy.setIndex(index);
  return copy.applyMatrix4(transform);
}
