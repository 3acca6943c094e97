// Draws a 3D scene in Node, as a picture of few points. Each point has the depth and the ink of the nearest surface.
// What an ink means is up to the caller, such as a colour or the number of a thing.

import {
  BackSide,
  type BufferGeometry,
  type Camera,
  DoubleSide,
  type InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
} from 'three';

/** A point that no surface covers. */
export const BARE = -1;

/** Returns the ink of the triangle whose first corner this is. `instance` is the number of an instanced mesh's copy. */
export type InkOf = (corner: number, instance: number) => number;

export class Raster {
  /** Turns places in the world into places on the screen, from -1 to 1. */
  readonly view: Matrix4;
  readonly depths: Float32Array;
  readonly inks: Int32Array;

  constructor(
    readonly columns: number,
    readonly rows: number,
    { projectionMatrix, matrixWorldInverse }: Camera,
  ) {
    this.view = new Matrix4().multiplyMatrices(projectionMatrix, matrixWorldInverse);
    this.depths = new Float32Array(columns * rows).fill(Number.POSITIVE_INFINITY);
    this.inks = new Int32Array(columns * rows).fill(BARE);
  }

  draw(mesh: Mesh, { side }: Material, inkOf: InkOf): void {
    const { isInstancedMesh, count } = mesh as InstancedMesh;
    const place = new Matrix4();
    for (let instance = 0; instance < (isInstancedMesh ? count : 1); instance++) {
      place.copy(mesh.matrixWorld);
      if (isInstancedMesh) {
        const own = new Matrix4();
        (mesh as InstancedMesh).getMatrixAt(instance, own);
        place.multiply(own);
      }
      const mirrored = place.determinant() < 0;
      const hidden = side === DoubleSide ? 0 : (side === BackSide) === mirrored ? 1 : -1;
      this.drawTriangles(mesh.geometry, place.premultiply(this.view), hidden, inkOf, instance);
    }
  }

  /** `hidden` is the sign that the area of a triangle has if its back shows, or 0 to draw both sides. */
  private drawTriangles(
    geometry: BufferGeometry,
    place: Matrix4,
    hidden: number,
    inkOf: InkOf,
    instance: number,
  ): void {
    const { position } = geometry.attributes;
    const { index, drawRange } = geometry;
    const { columns, rows } = this;
    const m = place.elements;
    const { count } = position;
    const [xs, ys, zs] = scratchFor(count);
    for (let i = 0; i < count; i++) {
      const x = position.getX(i);
      const y = position.getY(i);
      const z = position.getZ(i);
      const w = m[3] * x + m[7] * y + m[11] * z + m[15];
      const depth = (m[2] * x + m[6] * y + m[10] * z + m[14]) / w;
      xs[i] = (((m[0] * x + m[4] * y + m[8] * z + m[12]) / w + 1) / 2) * columns - 0.5;
      ys[i] = ((1 - (m[1] * x + m[5] * y + m[9] * z + m[13]) / w) / 2) * rows - 0.5;
      // Triangles that reach behind the camera are left out.
      zs[i] = w > 0 && depth >= -1 ? depth : Number.NaN;
    }
    const total = index ? index.count : count;
    const end = Math.min(total, drawRange.start + drawRange.count);
    for (let i = drawRange.start; i + 2 < end; i += 3) {
      const a = index ? index.getX(i) : i;
      const b = index ? index.getX(i + 1) : i + 1;
      const c = index ? index.getX(i + 2) : i + 2;
      const area = (xs[b] - xs[a]) * (ys[c] - ys[a]) - (xs[c] - xs[a]) * (ys[b] - ys[a]);
      if (!area || area * hidden > 0 || Number.isNaN(zs[a] + zs[b] + zs[c])) continue;
      const left = Math.max(0, Math.ceil(Math.min(xs[a], xs[b], xs[c])));
      const right = Math.min(columns - 1, Math.floor(Math.max(xs[a], xs[b], xs[c])));
      const top = Math.max(0, Math.ceil(Math.min(ys[a], ys[b], ys[c])));
      const bottom = Math.min(rows - 1, Math.floor(Math.max(ys[a], ys[b], ys[c])));
      if (left > right || top > bottom) continue;
      const ink = inkOf(a, instance);
      for (let y = top; y <= bottom; y++) {
        for (let x = left; x <= right; x++) {
          const ofB = ((x - xs[a]) * (ys[c] - ys[a]) - (xs[c] - xs[a]) * (y - ys[a])) / area;
          const ofC = ((xs[b] - xs[a]) * (y - ys[a]) - (x - xs[a]) * (ys[b] - ys[a])) / area;
          if (ofB < 0 || ofC < 0 || ofB + ofC > 1) continue;
          const depth = zs[a] + ofB * (zs[b] - zs[a]) + ofC * (zs[c] - zs[a]);
          const at = y * columns + x;
          if (depth >= this.depths[at]) continue;
          this.depths[at] = depth;
          this.inks[at] = ink;
        }
      }
    }
  }
}

let scratch = [new Float32Array(0), new Float32Array(0), new Float32Array(0)];

/** Memory for the places of `count` corners, shared by all geometries. */
function scratchFor(count: number): Float32Array[] {
  if (scratch[0].length < count) scratch = scratch.map(() => new Float32Array(2 * count));
  return scratch;
}
