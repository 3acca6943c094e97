// The one step that every model is built of: a part made, placed in its parent, and lit like all others.

import { type BufferGeometry, Group, type Material, Mesh, type Object3D } from 'three';

/** How the builders place a part: in its parent, in a colour, its middle at x, y, z; then the part's own measures. */
export type AddPart<Measures extends unknown[], Paint = number> = (
  parent: Object3D,
  paint: Paint,
  x: number,
  y: number,
  z: number,
  ...measures: Measures
) => Mesh;

/** The radii of a ball. Those left out are like the first. */
export type Radii = [rx: number, ry?: number, rz?: number];

/** Adds a mesh that casts and receives shadows. */
export function addMesh(
  parent: Object3D,
  geometry: BufferGeometry,
  material: Material,
  x = 0,
  y = 0,
  z = 0,
): Mesh {
  const mesh = new Mesh(geometry, material);
  mesh.position.set(x, y, z);
  mesh.castShadow = true;
  mesh.receiveShadow = true;
  parent.add(mesh);
  return mesh;
}

export function addGroup(parent: Object3D, x = 0, y = 0, z = 0): Group {
  const group = new Group();
  group.position.set(x, y, z);
  parent.add(group);
  return group;
}
