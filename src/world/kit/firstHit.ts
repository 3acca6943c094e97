// Finds where a ray first hits a mesh, quickly even in merged scenery. Each few triangles in a row share a box, and
// each few boxes a larger one; whatever lies in a box that the ray misses is skipped.

import {
  BackSide,
  type BufferAttribute,
  type BufferGeometry,
  DoubleSide,
  type Intersection,
  type Mesh,
  Ray,
  type Raycaster,
  Sphere,
  Vector3,
} from 'three';

/** How many triangles share a box, and how many boxes share one on the next level. */
const SHARE = 8;
/** How many numbers a box has: its low corner, then its high one. */
const BOX = 6;
/** Replaces a zero in a ray's direction, by which nothing can be divided. */
const TINY = 1e-20;

interface Hit {
  /** Where the ray hits, in the world. */
  point: Vector3;
  /** The triangle's normal, in the mesh's own space. */
  normal: Vector3;
}

interface Boxes {
  /** The attribute that the boxes were made from, and its version then. */
  position: BufferAttribute;
  version: number;
  /** From the smallest boxes up to the one around all. */
  levels: readonly Float32Array[];
}

const made = new WeakMap<BufferGeometry, Boxes>();
const [a, b, c, point] = [new Vector3(), new Vector3(), new Vector3(), new Vector3()];

/** The first hit on the side of the triangles that is drawn, or on the given `side`. */
export function firstHit(mesh: Mesh, ray: Ray, side = [mesh.material].flat()[0].side): Hit | undefined {
  const { geometry, matrixWorld } = mesh;
  const { drawRange } = geometry;
  const own = new Ray().copy(ray).applyMatrix4(matrixWorld.clone().invert());
  const levels = levelsOf(geometry);
  const end = Math.min(cornersOf(geometry), drawRange.start + drawRange.count);
  let nearest = Number.POSITIVE_INFINITY;
  let hit: Hit | undefined;

  const tryTriangle = (first: number) => {
    if (first < drawRange.start || first >= end) return;
    readTriangle(geometry, first);
    const isHit =
      side === BackSide
        ? own.intersectTriangle(c, b, a, true, point)
        : own.intersectTriangle(a, b, c, side !== DoubleSide, point);
    const distance = isHit ? point.distanceTo(own.origin) : nearest;
    if (distance >= nearest) return;
    nearest = distance;
    hit = { point: point.clone(), normal: b.clone().sub(a).cross(c.clone().sub(a)).normalize() };
  };
  const lookInto = (level: number, box: number) => {
    if (!meets(own, levels[level], BOX * box, nearest)) return;
    for (let part = SHARE * box; part < SHARE * (box + 1); part++)
      if (level === 0) tryTriangle(3 * part);
      else if (BOX * part < levels[level - 1].length) lookInto(level - 1, part);
  };

  lookInto(levels.length - 1, 0);
  hit?.point.applyMatrix4(matrixWorld);
  return hit;
}

/** Lets a large mesh answer a `Raycaster` quickly, but with its first hit alone. */
export function withQuickRays<T extends Mesh>(mesh: T): T {
  mesh.raycast = raycastFirst;
  return mesh;
}

const around = new Sphere();

/** A sphere around the mesh, in the world. The next call changes it. */
export function sphereAround({ geometry, matrixWorld }: Mesh): Sphere {
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  return around.copy(geometry.boundingSphere!).applyMatrix4(matrixWorld);
}

function raycastFirst(this: Mesh, { ray, near, far }: Raycaster, hits: Intersection[]): void {
  if (!ray.intersectsSphere(sphereAround(this))) return;
  const point = firstHit(this, ray)?.point;
  const distance = point?.distanceTo(ray.origin) ?? Number.POSITIVE_INFINITY;
  if (point && distance >= near && distance <= far) hits.push({ object: this, distance, point });
}

const cornersOf = ({ index, attributes }: BufferGeometry) => (index ?? attributes.position).count;

function readTriangle({ index, attributes: { position } }: BufferGeometry, first: number): void {
  a.fromBufferAttribute(position, index ? index.getX(first) : first);
  b.fromBufferAttribute(position, index ? index.getX(first + 1) : first + 1);
  c.fromBufferAttribute(position, index ? index.getX(first + 2) : first + 2);
}

/** The boxes around a geometry's triangles, the smallest first. They are made when they are first needed. */
export function levelsOf(geometry: BufferGeometry): readonly Float32Array[] {
  const position = geometry.attributes.position as BufferAttribute;
  const { version } = position;
  const known = made.get(geometry);
  if (known?.position === position && known.version === version) return known.levels;
  const levels = [aroundTriangles(position.array, geometry.index?.array, cornersOf(geometry))];
  while (levels[levels.length - 1].length > BOX) levels.push(aroundBoxes(levels[levels.length - 1]));
  made.set(geometry, { position, version, levels });
  return levels;
}

/** Written with plain numbers for speed: a game has some hundred thousand triangles. */
function aroundTriangles(places: ArrayLike<number>, index: ArrayLike<number> | undefined, count: number) {
  const share = 3 * SHARE;
  const boxes = new Float32Array(BOX * Math.max(1, Math.ceil(count / share)));
  for (let axis = 0; axis < 3; axis++)
    for (let box = axis, first = 0; first < count; box += BOX, first += share) {
      let low = Number.POSITIVE_INFINITY;
      let high = Number.NEGATIVE_INFINITY;
      for (let i = first; i < first + share && i < count; i++) {
        const place = places[3 * (index ? index[i] : i) + axis];
        if (place < low) low = place;
        if (place > high) high = place;
      }
      boxes[box] = low;
      boxes[box + 3] = high;
    }
  return boxes;
}

function aroundBoxes(parts: Float32Array) {
  const boxes = new Float32Array(BOX * Math.ceil(parts.length / BOX / SHARE));
  for (let i = 0; i < parts.length; i++) {
    const [part, side] = [Math.floor(i / BOX), i % BOX];
    const box = BOX * Math.floor(part / SHARE) + side;
    const isFirst = part % SHARE === 0;
    if (isFirst || (side < 3 ? parts[i] < boxes[box] : parts[i] > boxes[box])) boxes[box] = parts[i];
  }
  return boxes;
}

/** Whether the ray enters a box before it has gone as far as `far`. */
function meets({ origin, direction }: Ray, boxes: Float32Array, box: number, far: number): boolean {
  let enters = 0;
  let leaves = far;
  for (let axis = 0; axis < 3; axis++) {
    const from = axis === 0 ? origin.x : axis === 1 ? origin.y : origin.z;
    const slope = (axis === 0 ? direction.x : axis === 1 ? direction.y : direction.z) || TINY;
    const one = (boxes[box + axis] - from) / slope;
    const other = (boxes[box + axis + 3] - from) / slope;
    enters = Math.max(enters, Math.min(one, other));
    leaves = Math.min(leaves, Math.max(one, other));
    if (enters > leaves) return false;
  }
  return true;
}
