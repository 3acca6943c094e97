// A coarse picture of a 3D scene, drawn in Node: each of its points knows the nearest surface there, and that surface's
// ink. What an ink means is for the caller to say: a thing's number, a colour.

import {
  BackSide,
  type BufferGeometry,
  DoubleSide,
  type InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
} from 'three';

/** A point that no surface covers. */
export const BARE = -1;

/** The ink of the triangle that begins with this corner of a mesh, or of one of its instances. */
export type InkOf = (corner: number, instance: number) => number;

export class Raster {
  readonly depths: Float32Array;
  readonly inks: Int32Array;

  constructor(
    readonly columns: number,
    readonly rows: number,
    /** From the world to the screen. */
    private readonly view: Matrix4,
  ) {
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

  /** `hidden` is the sign of the area of the triangles to leave out, or 0. */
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
      // What reaches behind the eye is left out.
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

/** Room for the places of so many corners, used again for each geometry. */
function scratchFor(count: number): Float32Array[] {
  if (scratch[0].length < count) scratch = scratch.map(() => new Float32Array(2 * count));
  return scratch;
}
