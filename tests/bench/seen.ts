// What the child sees, and where: a coarse picture of the scene in which every point knows its thing. It asks nothing
// of how the game itself finds things.

import {
  BackSide,
  type BufferGeometry,
  DoubleSide,
  type InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
  type Object3D,
  type Vector3,
} from 'three';
import { isUnpickable } from '../../src/world/kit/shapes';
import type { OpenGame, Point } from './openGame';
import { namedThings } from './things';

/** In layout pixels, from one looked-at point to the next. */
const STEP = 4;
/** Fainter veils hide nothing. */
const VEIL = 0.6;

export class Seen {
  private readonly columns: number;
  private readonly rows: number;
  /** For each point: how far the nearest surface is, and whose. */
  private readonly depths: Float32Array;
  private readonly owners: Int32Array;
  private readonly names: string[] = [];
  private readonly view: Matrix4;

  constructor(game: OpenGame) {
    const { width, height } = game.size;
    this.columns = Math.floor(width / STEP);
    this.rows = Math.floor(height / STEP);
    this.depths = new Float32Array(this.columns * this.rows).fill(Number.POSITIVE_INFINITY);
    this.owners = new Int32Array(this.columns * this.rows).fill(-1);
    const owners = new Map<Object3D, number>();
    for (const { name, object } of namedThings(game)) {
      owners.set(object, this.names.length);
      this.names.push(name);
    }
    const { scene, camera } = game.scene.stage;
    scene.updateMatrixWorld();
    this.view = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
    this.look(scene, this.view, owners, -1);
  }

  /** Whether nothing stands before this point of the world. */
  isOpen(point: Vector3): boolean {
    const { x, y, z } = point.clone().applyMatrix4(this.view);
    const column = Math.round(((x + 1) / 2) * this.columns - 0.5);
    const row = Math.round(((1 - y) / 2) * this.rows - 0.5);
    const isInside = column >= 0 && row >= 0 && column < this.columns && row < this.rows;
    return isInside && z <= this.depths[row * this.columns + column];
  }

  /** Every looked-at point on which the thing is seen. */
  of(name: string): Point[] {
    const owner = this.names.indexOf(name);
    const points: Point[] = [];
    if (owner < 0) return points;
    for (let index = 0; index < this.owners.length; index++) {
      if (this.owners[index] !== owner) continue;
      const column = index % this.columns;
      points.push({ x: (column + 0.5) * STEP, y: ((index - column) / this.columns + 0.5) * STEP });
    }
    return points;
  }

  /** Those of them that do not lie on its edge, which is known to a few pixels only; of a thin thing all. */
  inside(name: string): Point[] {
    const points = this.of(name);
    const places = new Set(points.map(({ x, y }) => `${x},${y}`));
    const isInside = ({ x, y }: Point) =>
      [`${x - STEP},${y}`, `${x + STEP},${y}`, `${x},${y - STEP}`, `${x},${y + STEP}`].every(place =>
        places.has(place),
      );
    const inside = points.filter(isInside);
    return inside.length > 0 ? inside : points;
  }

  private look(node: Object3D, view: Matrix4, owners: Map<Object3D, number>, around: number): void {
    if (!node.visible) return;
    const owner = owners.get(node) ?? around;
    const { isMesh, material, geometry } = node as Mesh;
    const look = [material].flat()[0];
    // A glow around a thing is no part of it.
    if (isMesh && hides(look, owner) && !(look.transparent && isUnpickable(node))) {
      const { isInstancedMesh, count } = node as InstancedMesh;
      const { side } = look;
      const place = new Matrix4();
      for (let index = 0; index < (isInstancedMesh ? count : 1); index++) {
        place.copy(node.matrixWorld);
        if (isInstancedMesh) {
          const own = new Matrix4();
          (node as InstancedMesh).getMatrixAt(index, own);
          place.multiply(own);
        }
        const mirrored = place.determinant() < 0;
        this.draw(
          geometry,
          place.premultiply(view),
          owner,
          side === DoubleSide ? 0 : (side === BackSide) === mirrored ? 1 : -1,
        );
      }
    }
    for (const child of node.children) this.look(child, view, owners, owner);
  }

  /** `facing` is the sign of the area of the triangles to leave out, or 0. */
  private draw(geometry: BufferGeometry, place: Matrix4, owner: number, facing: number): void {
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
      if (!area || area * facing > 0 || Number.isNaN(zs[a] + zs[b] + zs[c])) continue;
      const left = Math.max(0, Math.ceil(Math.min(xs[a], xs[b], xs[c])));
      const right = Math.min(columns - 1, Math.floor(Math.max(xs[a], xs[b], xs[c])));
      const top = Math.max(0, Math.ceil(Math.min(ys[a], ys[b], ys[c])));
      const bottom = Math.min(rows - 1, Math.floor(Math.max(ys[a], ys[b], ys[c])));
      for (let y = top; y <= bottom; y++) {
        for (let x = left; x <= right; x++) {
          const ofB = ((x - xs[a]) * (ys[c] - ys[a]) - (xs[c] - xs[a]) * (y - ys[a])) / area;
          const ofC = ((xs[b] - xs[a]) * (y - ys[a]) - (x - xs[a]) * (ys[b] - ys[a])) / area;
          if (ofB < 0 || ofC < 0 || ofB + ofC > 1) continue;
          const depth = zs[a] + ofB * (zs[b] - zs[a]) + ofC * (zs[c] - zs[a]);
          const at = y * columns + x;
          if (depth >= this.depths[at]) continue;
          this.depths[at] = depth;
          this.owners[at] = owner;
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

/** Veils and glimmers hide nothing, unless they belong to a thing that can be pressed, such as a bubble. */
function hides({ visible, transparent, opacity }: Material, owner: number): boolean {
  return visible && (!transparent || opacity >= VEIL || (owner >= 0 && opacity > 0.05));
}
