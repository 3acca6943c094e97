// Merges the map's still scenery into a few meshes, so that a whole sea of islands takes few draw calls.

import {
  BufferAttribute,
  BufferGeometry,
  Group,
  InstancedMesh,
  type Material,
  Matrix3,
  Matrix4,
  Mesh,
  type Object3D,
  type TypedArray,
} from 'three';
import { breathe } from '../../core/breathe';
import { withQuickRays } from '../kit/quickRays';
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

export interface MergeableMap {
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

/** World transforms must be up to date. A moving object is never merged; what stands still on it moves with it. */
export async function mergeStill(roots: readonly Object3D[], moving: ReadonlySet<Object3D>): Promise<void> {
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

/** Takes the place of a mesh that carried others. */
function holderOf(mesh: Mesh): Group {
  const holder = new Group();
  holder.position.copy(mesh.position);
  holder.quaternion.copy(mesh.quaternion);
  holder.scale.copy(mesh.scale);
  return holder.add(...mesh.children);
}

/** All shapes in the root's frame; nothing when one of them lacks what the material draws with. */
function mergedGeometry(
  root: Object3D,
  meshes: readonly Mesh[],
  material: Material,
): BufferGeometry | undefined {
  const sizes = new Map([
    ['position', 3],
    ['normal', 3],
  ]);
  if (material.vertexColors) sizes.set('color', 3);
  if ('map' in material && material.map) sizes.set('uv', 2);
  const names = [...sizes.keys()];
  if (!meshes.every(({ geometry }) => names.every(name => geometry.hasAttribute(name)))) return undefined;

  const vertexCount = (mesh: Mesh) => mesh.geometry.getAttribute('position').count;
  const cornerCount = (mesh: Mesh) => mesh.geometry.index?.count ?? vertexCount(mesh);
  const sum = (count: (mesh: Mesh) => number) => meshes.reduce((total, mesh) => total + count(mesh), 0);
  const vertices = sum(vertexCount);
  const merged = new BufferGeometry();
  for (const [name, size] of sizes)
    merged.setAttribute(name, new BufferAttribute(new Float32Array(vertices * size), size));
  const corners = new Uint32Array(sum(cornerCount));

  const toRoot = root.matrixWorld.clone().invert();
  const transform = new Matrix4();
  const turn = new Matrix3();
  let vertex = 0;
  let corner = 0;
  for (const mesh of meshes) {
    const { geometry } = mesh;
    transform.multiplyMatrices(toRoot, mesh.matrixWorld);
    turn.getNormalMatrix(transform);
    for (const [name, size] of sizes) {
      const from = geometry.getAttribute(name).array;
      const to = (merged.getAttribute(name) as BufferAttribute).array;
      if (name === 'position') copyPoints(from, to, 3 * vertex, transform);
      else if (name === 'normal') copyNormals(from, to, 3 * vertex, turn);
      else to.set(from, size * vertex);
    }
    const mine = corners.subarray(corner, corner + cornerCount(mesh));
    copyCorners(geometry.index?.array, mine, vertex, transform.determinant() < 0);
    corner += mine.length;
    vertex += vertexCount(mesh);
  }
  merged.setIndex(new BufferAttribute(corners, 1));
  merged.computeBoundingSphere();
  return merged;
}

// By hand, because the map's start waits for half a million of them.

function copyPoints(from: TypedArray, to: TypedArray, start: number, { elements: m }: Matrix4): void {
  for (let i = 0; i < from.length; i += 3) {
    const x = from[i];
    const y = from[i + 1];
    const z = from[i + 2];
    to[start + i] = m[0] * x + m[4] * y + m[8] * z + m[12];
    to[start + i + 1] = m[1] * x + m[5] * y + m[9] * z + m[13];
    to[start + i + 2] = m[2] * x + m[6] * y + m[10] * z + m[14];
  }
}

function copyNormals(from: TypedArray, to: TypedArray, start: number, { elements: m }: Matrix3): void {
  for (let i = 0; i < from.length; i += 3) {
    const x = from[i];
    const y = from[i + 1];
    const z = from[i + 2];
    const nx = m[0] * x + m[3] * y + m[6] * z;
    const ny = m[1] * x + m[4] * y + m[7] * z;
    const nz = m[2] * x + m[5] * y + m[8] * z;
    const length = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1;
    to[start + i] = nx / length;
    to[start + i + 1] = ny / length;
    to[start + i + 2] = nz / length;
  }
}

/** A mirrored part needs its triangles the other way round, or its inside would show. */
function copyCorners(from: TypedArray | undefined, to: Uint32Array, vertex: number, mirrored: boolean): void {
  for (let i = 0; i < to.length; i++) to[i] = vertex + (from ? from[i] : i);
  if (!mirrored) return;
  for (let i = 0; i < to.length; i += 3) [to[i + 1], to[i + 2]] = [to[i + 2], to[i + 1]];
}
