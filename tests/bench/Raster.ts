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
  Vector4,
} from 'three';

/** A point that no surface covers. */
export const BARE = -1;

/** Returns the ink of the triangle whose first corner this is. `instance` is the number of an instanced mesh's copy. */
export type InkOf = (corner: number, instance: number) => number;

/** The order in which the points of each square of four are covered, the less a surface lets through. */
const TURNS = [0, 2, 3, 1];

export class Raster {
  /** Turns places in the world into places on the screen, from -1 to 1. */
  readonly view: Matrix4;
  readonly depths: Float32Array;
  readonly inks: Int32Array;
  /** How many of each four points the present surface covers. */
  private cover = 4;

  constructor(
    readonly columns: number,
    readonly rows: number,
    { projectionMatrix, matrixWorldInverse }: Camera,
    /** Also draws the visible part of triangles that reach behind the camera, such as those of the ground. */
    private readonly isWhole = false,
  ) {
    this.view = new Matrix4().multiplyMatrices(projectionMatrix, matrixWorldInverse);
    this.depths = new Float32Array(columns * rows).fill(Number.POSITIVE_INFINITY);
    this.inks = new Int32Array(columns * rows).fill(BARE);
  }

  draw(mesh: Mesh, { side }: Material, inkOf: InkOf, opacity = 1): void {
    this.cover = Math.round(4 * opacity);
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
    const [xs, ys, zs] = scratchFor(count + MOST_CUT);
    for (let i = 0; i < count; i++) {
      const x = position.getX(i);
      const y = position.getY(i);
      const z = position.getZ(i);
      const w = m[3] * x + m[7] * y + m[11] * z + m[15];
      const depth = (m[2] * x + m[6] * y + m[10] * z + m[14]) / w;
      xs[i] = (((m[0] * x + m[4] * y + m[8] * z + m[12]) / w + 1) / 2) * columns - 0.5;
      ys[i] = ((1 - (m[1] * x + m[5] * y + m[9] * z + m[13]) / w) / 2) * rows - 0.5;
      // Not a number for corners behind the camera.
      zs[i] = w > 0 && depth >= -1 ? depth : Number.NaN;
    }
    const total = index ? index.count : count;
    const end = Math.min(total, drawRange.start + drawRange.count);
    for (let i = drawRange.start; i + 2 < end; i += 3) {
      const a = index ? index.getX(i) : i;
      const b = index ? index.getX(i + 1) : i + 1;
      const c = index ? index.getX(i + 2) : i + 2;
      const ink = () => inkOf(a, instance);
      if (!Number.isNaN(zs[a] + zs[b] + zs[c])) this.fill(a, b, c, hidden, ink);
      else if (this.isWhole) {
        const corners = [a, b, c].map(n =>
          new Vector4(position.getX(n), position.getY(n), position.getZ(n)).applyMatrix4(place),
        );
        const seen = inFront(corners);
        for (const [n, { x, y, z, w }] of seen.entries()) {
          xs[count + n] = ((x / w + 1) / 2) * columns - 0.5;
          ys[count + n] = ((1 - y / w) / 2) * rows - 0.5;
          zs[count + n] = z / w;
        }
        for (let n = 2; n < seen.length; n++) this.fill(count, count + n - 1, count + n, hidden, ink);
      }
    }
  }

  /** Fills a triangle whose corners are in `scratch`. */
  private fill(a: number, b: number, c: number, hidden: number, inkOf: () => number): void {
    const { columns, rows, depths, inks } = this;
    const [xs, ys, zs] = scratch;
    const area = (xs[b] - xs[a]) * (ys[c] - ys[a]) - (xs[c] - xs[a]) * (ys[b] - ys[a]);
    if (!area || area * hidden > 0) return;
    const left = Math.max(0, Math.ceil(Math.min(xs[a], xs[b], xs[c])));
    const right = Math.min(columns - 1, Math.floor(Math.max(xs[a], xs[b], xs[c])));
    const top = Math.max(0, Math.ceil(Math.min(ys[a], ys[b], ys[c])));
    const bottom = Math.min(rows - 1, Math.floor(Math.max(ys[a], ys[b], ys[c])));
    if (left > right || top > bottom) return;
    const ink = inkOf();
    for (let y = top; y <= bottom; y++) {
      for (let x = left; x <= right; x++) {
        const ofB = ((x - xs[a]) * (ys[c] - ys[a]) - (xs[c] - xs[a]) * (y - ys[a])) / area;
        const ofC = ((xs[b] - xs[a]) * (y - ys[a]) - (x - xs[a]) * (ys[b] - ys[a])) / area;
        if (ofB < 0 || ofC < 0 || ofB + ofC > 1 || TURNS[2 * (y % 2) + (x % 2)] >= this.cover) continue;
        const depth = zs[a] + ofB * (zs[b] - zs[a]) + ofC * (zs[c] - zs[a]);
        const at = y * columns + x;
        if (depth >= depths[at]) continue;
        depths[at] = depth;
        inks[at] = ink;
      }
    }
  }
}

/** A triangle has at most this many corners once the part behind the camera is cut off. */
const MOST_CUT = 4;

/** The part of a triangle that lies in front of the camera. The corners are those before the division by w. */
function inFront(corners: readonly Vector4[]): Vector4[] {
  return corners.flatMap((from, i) => {
    const to = corners[(i + 1) % corners.length];
    const [before, after] = [from.z + from.w, to.z + to.w];
    const cut = before >= 0 !== after >= 0 ? [from.clone().lerp(to, before / (before - after))] : [];
    return before >= 0 ? [from, ...cut] : cut;
  });
}

let scratch = [new Float32Array(0), new Float32Array(0), new Float32Array(0)];

/** Memory for the places of `count` corners, shared by all geometries. */
function scratchFor(count: number): Float32Array[] {
  if (scratch[0].length < count) scratch = scratch.map(() => new Float32Array(2 * count));
  return scratch;
}
