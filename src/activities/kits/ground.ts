// Finds what lies right below a thing.

import {
  type Box3,
  type BufferGeometry,
  FrontSide,
  InstancedMesh,
  Matrix3,
  Mesh,
  type Object3D,
  Ray,
  SkinnedMesh,
  Vector3,
} from 'three';
import type { MeshBVH } from 'three-mesh-bvh';

export interface Ground {
  height: number;
  normal: Vector3;
}

/** On steeper ground than this nothing stands: how far its normal points up. */
const STEEPEST = 0.6;
/** How straight down a ray must go for the quick look. */
const UPRIGHT = 0.999;

/** Good for one frame, in which everything under the root stands still. */
export class Grounds {
  private solids?: { mesh: Mesh; box: Box3 }[];

  constructor(private readonly root: Object3D) {}

  /** The highest ground from so far above the point to so far below it, apart from the thing that stands there. */
  below({ x, y, z }: Vector3, above: number, reach: number, thing: Object3D): Ground | undefined {
    this.solids ??= solidsUnder(this.root);
    let found: Ground | undefined;
    for (const { mesh, box } of this.solids) {
      const beside = x < box.min.x || x > box.max.x || z < box.min.z || z > box.max.z;
      if (beside || box.max.y < y - reach || box.min.y > y + above || hangsIn(mesh, thing)) continue;
      const ray = new Ray(new Vector3(x, y + above, z), new Vector3(0, -1, 0)).applyMatrix4(
        mesh.matrixWorld.clone().invert(),
      );
      const hit = firstHit(mesh.geometry, ray);
      if (!hit) continue;
      const { y: height } = hit.point.applyMatrix4(mesh.matrixWorld);
      if (height < Math.max(y - reach, found?.height ?? Number.NEGATIVE_INFINITY)) continue;
      const normal = hit.normal.applyNormalMatrix(new Matrix3().getNormalMatrix(mesh.matrixWorld));
      if (normal.y > STEEPEST) found = { height, normal };
    }
    return found;
  }
}

export function hangsIn(thing: Object3D, root: Object3D): boolean {
  for (let node: Object3D | null = thing; node; node = node.parent) if (node === root) return true;
  return false;
}

function solidsUnder(root: Object3D): { mesh: Mesh; box: Box3 }[] {
  const solids: { mesh: Mesh; box: Box3 }[] = [];
  root.traverseVisible(mesh => {
    if (!isSolid(mesh)) return;
    if (!mesh.geometry.boundingBox) mesh.geometry.computeBoundingBox();
    solids.push({ mesh, box: mesh.geometry.boundingBox!.clone().applyMatrix4(mesh.matrixWorld) });
  });
  return solids;
}

/** What the eye takes for one thing with a surface. */
export function isSolid(part: Object3D): part is Mesh {
  if (!(part instanceof Mesh) || part instanceof InstancedMesh || part instanceof SkinnedMesh) return false;
  return [part.material].flat().every(({ transparent }) => !transparent);
}

interface Hit {
  point: Vector3;
  normal: Vector3;
}

/** On the outside of a surface. The visitors make search trees, but long after the first picture. */
function firstHit(geometry: BufferGeometry, ray: Ray): Hit | undefined {
  const tree = geometry.boundsTree as MeshBVH | undefined;
  if (!tree) return lookThrough(geometry, ray);
  const hit = tree.raycastFirst(ray, FrontSide);
  return hit?.face ? { point: hit.point, normal: hit.face.normal.clone() } : undefined;
}

/** Takes a ten-thousandth of a second where the ray goes straight down, as on most scenery. */
function lookThrough({ index, attributes: { position } }: BufferGeometry, ray: Ray): Hit | undefined {
  const places = position.array;
  const { x, z } = ray.origin;
  const upright = Math.abs(ray.direction.y) > UPRIGHT * ray.direction.length();
  const corners = [new Vector3(), new Vector3(), new Vector3()] as const;
  const point = new Vector3();
  let nearest = Number.POSITIVE_INFINITY;
  let hit: Hit | undefined;
  const count = (index ?? position).count;
  for (let i = 0; i < count; i += 3) {
    const a = 3 * (index ? index.array[i] : i);
    const b = 3 * (index ? index.array[i + 1] : i + 1);
    const c = 3 * (index ? index.array[i + 2] : i + 2);
    if (upright && (isBeside(places, a, b, c, x) || isBeside(places, a + 2, b + 2, c + 2, z))) continue;
    corners[0].fromArray(places, a);
    corners[1].fromArray(places, b);
    corners[2].fromArray(places, c);
    if (!ray.intersectTriangle(...corners, true, point)) continue;
    const distance = point.distanceToSquared(ray.origin);
    if (distance >= nearest) continue;
    nearest = distance;
    const [first, second, third] = corners;
    const normal = second.clone().sub(first).cross(third.clone().sub(first)).normalize();
    hit = { point: point.clone(), normal };
  }
  return hit;
}

/** Whether all three corners lie on one side of it. */
function isBeside(places: ArrayLike<number>, a: number, b: number, c: number, at: number): boolean {
  const isAbove = places[a] > at;
  return places[b] > at === isAbove && places[c] > at === isAbove;
}
