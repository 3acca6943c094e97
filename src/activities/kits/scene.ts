// Helps scenery that stands still: a palette for workshops, and merging, which makes few draw calls of many
// meshes.

import { type BufferGeometry, InstancedMesh, type Matrix4, Mesh, type Object3D } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';

/** Pink, yellow, green, blue and lilac. */
export const WORKSHOP_PALETTE = [0xf79d9d, 0xffd077, 0x9bd5a7, 0x8ac7e6, 0xc7a5e7] as const;

/**
 * Makes one mesh a material of the group's direct children. What is hidden, named or carries children of its own
 * stays as it is, since somebody will look for it.
 */
export function mergeStaticMeshes(
  group: Object3D,
  exclude: readonly Object3D[] = [],
  keepShadowFlags = false,
): void {
  const alike = new Map<string, Mesh[]>();
  for (const child of group.children) {
    if (!isMergeable(child) || exclude.includes(child)) continue;
    const shadows = keepShadowFlags ? [child.castShadow, child.receiveShadow] : [];
    const key = [child.material.id, attributesOf(child.geometry), ...shadows].join();
    const meshes = alike.get(key);
    if (meshes) meshes.push(child);
    else alike.set(key, [child]);
  }
  for (const meshes of alike.values()) {
    if (meshes.length < 2) continue;
    const copies = meshes.map(mesh => {
      mesh.updateMatrix();
      return moveGeometry(mesh.geometry.clone(), mesh.matrix);
    });
    const geometry = mergeGeometries(copies);
    for (const copy of copies) copy.dispose();
    if (!geometry) continue;
    const [first] = meshes;
    const merged = new Mesh(geometry, first.material);
    merged.castShadow = keepShadowFlags ? first.castShadow : true;
    merged.receiveShadow = keepShadowFlags ? first.receiveShadow : true;
    group.remove(...meshes);
    group.add(merged);
  }
}

function isMergeable(object: Object3D): object is Mesh<BufferGeometry, Exclude<Mesh['material'], unknown[]>> {
  return (
    object instanceof Mesh &&
    !(object instanceof InstancedMesh) &&
    !Array.isArray(object.material) &&
    object.visible &&
    object.name === '' &&
    object.children.length === 0
  );
}

/** Only geometries that agree in this can be merged. */
function attributesOf({ index, attributes, morphAttributes }: BufferGeometry): string {
  const kinds = Object.entries(attributes).map(
    ([name, { itemSize, normalized, array }]) => `${name}:${array.constructor.name}${itemSize}${normalized}`,
  );
  return [Boolean(index), ...kinds.sort(), ...Object.keys(morphAttributes)].join();
}

/** Moves the points themselves. A mirrored part would turn its inside out, so its triangles are reversed. */
export function moveGeometry(geometry: BufferGeometry, matrix: Matrix4): BufferGeometry {
  geometry.applyMatrix4(matrix);
  if (matrix.determinant() >= 0) return geometry;
  const corners = geometry.index ?? {
    count: geometry.getAttribute('position').count,
    getX: (i: number) => i,
  };
  const reversed = Array.from({ length: corners.count }, (_, i) => corners.getX(i - (i % 3) + 2 - (i % 3)));
  const wasIndexed = Boolean(geometry.index);
  geometry.setIndex(reversed);
  return wasIndexed ? geometry : geometry.toNonIndexed();
}
