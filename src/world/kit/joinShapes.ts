// Makes one shape of many in a single pass, by hand: the sea's start and the opening of each game wait for it.

import {
  BufferAttribute,
  BufferGeometry,
  Matrix3,
  Matrix4,
  type Mesh,
  type Object3D,
  type TypedArray,
} from 'three';

/**
 * Joins the shapes of all meshes, in the owner's frame. All of them must have these attributes, each in the same form.
 * World transforms must be up to date.
 */
export function joinShapes(
  owner: Object3D,
  meshes: readonly Mesh[],
  attributes: readonly string[],
): BufferGeometry {
  const vertices = meshes.reduce((sum, mesh) => sum + vertexCount(mesh), 0);
  const joined = new BufferGeometry();
  for (const name of attributes) {
    const { itemSize, normalized, array } = meshes[0].geometry.getAttribute(name);
    const Numbers = array.constructor as Float32ArrayConstructor;
    joined.setAttribute(name, new BufferAttribute(new Numbers(vertices * itemSize), itemSize, normalized));
  }
  const corners = new Uint32Array(meshes.reduce((sum, mesh) => sum + cornerCount(mesh), 0));

  const toOwner = owner.matrixWorld.clone().invert();
  const transform = new Matrix4();
  const turn = new Matrix3();
  let vertex = 0;
  let corner = 0;
  for (const mesh of meshes) {
    const { geometry } = mesh;
    transform.multiplyMatrices(toOwner, mesh.matrixWorld);
    turn.getNormalMatrix(transform);
    for (const name of attributes) {
      const { itemSize, array } = joined.getAttribute(name);
      const from = geometry.getAttribute(name).array;
      const start = itemSize * vertex;
      if (name === 'position') copyPoints(from, array, start, transform);
      else if (name === 'normal') copyNormals(from, array, start, turn);
      else array.set(from, start);
    }
    const mine = corners.subarray(corner, corner + cornerCount(mesh));
    copyCorners(geometry.index?.array, mine, vertex, transform.determinant() < 0);
    corner += mine.length;
    vertex += vertexCount(mesh);
  }
  return joined.setIndex(new BufferAttribute(corners, 1));
}

const vertexCount = ({ geometry }: Mesh) => geometry.getAttribute('position').count;

const cornerCount = (mesh: Mesh) => mesh.geometry.index?.count ?? vertexCount(mesh);

/** Writes the points into another array, transformed. */
export function copyPoints(from: TypedArray, to: TypedArray, start: number, { elements: m }: Matrix4): void {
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
