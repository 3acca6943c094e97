// Finds a thing's outline on the screen, and how far a finger is from it. An outline has no holes: a child who presses
// into a ring or a basket means the whole.

import { type BufferGeometry, type Camera, Matrix4, type Mesh, type Object3D, Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import { isMesh, isUnpickable } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

/** In layout pixels: the corners in their order around, and the middle of the box about them. */
export interface Outline {
  corners: readonly ScreenPoint[];
  middle: ScreenPoint;
  width: number;
  height: number;
}

/** A shape is described well enough by its farthest points in this many directions. */
const DIRECTIONS = evenDirections(48);
const spot = new Vector3();
const farthest = new WeakMap<BufferGeometry, readonly Vector3[]>();

function evenDirections(count: number): Vector3[] {
  const turn = Math.PI * (3 - Math.sqrt(5));
  return Array.from({ length: count }, (_, i) => {
    const y = 1 - (2 * i + 1) / count;
    const around = Math.sqrt(1 - y * y);
    return new Vector3(around * Math.cos(i * turn), y, around * Math.sin(i * turn));
  });
}

function farthestPoints(geometry: BufferGeometry): readonly Vector3[] {
  const known = farthest.get(geometry);
  if (known) return known;
  const { position } = geometry.attributes;
  const reaches = DIRECTIONS.map(() => Number.NEGATIVE_INFINITY);
  const best = DIRECTIONS.map(() => 0);
  // Plain numbers, for speed: a model has thousands of points, and the first press waits for this.
  for (let index = 0; index < (position?.count ?? 0); index++) {
    const [x, y, z] = [position.getX(index), position.getY(index), position.getZ(index)];
    for (let i = 0; i < DIRECTIONS.length; i++) {
      const direction = DIRECTIONS[i];
      const reach = direction.x * x + direction.y * y + direction.z * z;
      if (reach <= reaches[i]) continue;
      reaches[i] = reach;
      best[i] = index;
    }
  }
  const indices = position?.count ? [...new Set(best)] : [];
  const points = indices.map(index => new Vector3().fromBufferAttribute(position, index));
  farthest.set(geometry, points);
  return points;
}

/** All meshes of a thing that are visible and can be pressed, without the other things that ride on it. */
export function* meshesOf(thing: Object3D, others: ReadonlySet<Object3D>): Generator<Mesh> {
  if (!thing.visible) return;
  if (isMesh(thing) && !isUnpickable(thing)) yield thing;
  for (const part of thing.children) if (!others.has(part)) yield* meshesOf(part, others);
}

/**
 * The outline of a thing. One without a shape is a point, or a ball with the radius `room` in the world. Undefined if
 * the thing lies behind the camera. Its matrices must be up to date.
 */
export function outlineOf(
  { camera, W, H }: ActivityStage,
  thing: Object3D,
  others: ReadonlySet<Object3D>,
  room = 0,
): Outline | undefined {
  const view = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
  const seen: ScreenPoint[] = [];
  let isPoint = true;
  const look = (points: readonly Vector3[], place: Matrix4) => {
    for (const point of points) {
      const { x, y, z } = spot.copy(point).applyMatrix4(place);
      if (Math.abs(z) <= 1) seen.push({ x: ((x + 1) * W) / 2, y: ((1 - y) * H) / 2 });
    }
  };
  for (const mesh of meshesOf(thing, others)) {
    const points = farthestPoints(mesh.geometry);
    isPoint &&= points.length === 0;
    look(points, new Matrix4().multiplyMatrices(view, mesh.matrixWorld));
  }
  if (room > 0 || isPoint) look(ballAround(thing, camera, room), view);
  if (seen.length === 0) return;
  const [xs, ys] = [seen.map(({ x }) => x), seen.map(({ y }) => y)];
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const middle = { x: (left + right) / 2, y: (top + bottom) / 2 };
  let corners: readonly ScreenPoint[] | undefined;
  return {
    // Worked out only when somebody asks for it: it takes half of the time.
    get corners() {
      corners ??= hull(seen);
      return corners;
    },
    middle,
    width: right - left,
    height: bottom - top,
  };
}

function ballAround(thing: Object3D, camera: Camera, radius: number): Vector3[] {
  const middle = new Vector3().setFromMatrixPosition(thing.matrixWorld);
  const [right, up] = [new Vector3(), new Vector3()];
  camera.matrixWorld.extractBasis(right, up, new Vector3());
  return Array.from({ length: radius > 0 ? 12 : 1 }, (_, i) => {
    const angle = (Math.PI * i) / 6;
    return middle
      .clone()
      .addScaledVector(right, radius * Math.cos(angle))
      .addScaledVector(up, radius * Math.sin(angle));
  });
}

const side = (a: ScreenPoint, b: ScreenPoint, c: ScreenPoint) =>
  (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);

/** The convex hull, counter-clockwise with y upwards. */
function hull(points: readonly ScreenPoint[]): ScreenPoint[] {
  const sorted = [...points].sort((a, b) => a.x - b.x || a.y - b.y);
  const half = (run: readonly ScreenPoint[]) => {
    const chain: ScreenPoint[] = [];
    for (const point of run) {
      while (chain.length > 1 && side(chain[chain.length - 2], chain[chain.length - 1], point) <= 0)
        chain.pop();
      chain.push(point);
    }
    return chain.slice(0, -1);
  };
  return sorted.length < 2 ? sorted : [...half(sorted), ...half(sorted.reverse())];
}

/** How far a point lies from an outline; 0 within it. */
export function gapTo({ corners }: Pick<Outline, 'corners'>, point: ScreenPoint): number {
  let within = corners.length > 2;
  let gap = Number.POSITIVE_INFINITY;
  for (const [i, from] of corners.entries()) {
    const to = corners[(i + 1) % corners.length];
    if (side(from, to, point) < 0) within = false;
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    const along = ((point.x - from.x) * dx + (point.y - from.y) * dy) / (dx * dx + dy * dy || 1);
    const part = Math.min(1, Math.max(0, along));
    gap = Math.min(gap, Math.hypot(from.x + part * dx - point.x, from.y + part * dy - point.y));
  }
  return within ? 0 : gap;
}
