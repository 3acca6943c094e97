// What the child can see from the deck, and so aim at.

import { Box3, type Camera, type Object3D, type Ray, Raycaster, Vector3 } from 'three';
import { visibleInTree } from '../../world/kit/visibleInTree';

/** A blocker that is no farther from a thing than this doesn't hide it. */
const TOUCHING = 0.02;
/** Room that the buttons, the counts and the deck's edge take from the sides of the screen, in layout pixels. */
const FRAME = { side: 22, top: 65, bottom: 70 };

/** Hides what lies behind its box or, with an object, behind the meshes in that box. */
export interface Blocker {
  bounds: Box3;
  object?: Object3D;
}

const caster = new Raycaster();

export function boatBlocker(root: Object3D): Blocker {
  return { bounds: new Box3().setFromObject(root), object: root };
}

/** How far along the ray it enters the box, or infinity. */
export function entryDistance(ray: Ray, box: Box3): number {
  if (box.containsPoint(ray.origin)) return 0;
  const entry = ray.intersectBox(box, new Vector3());
  return entry ? entry.distanceTo(ray.origin) : Number.POSITIVE_INFINITY;
}

export function rayBlocked(ray: Ray, distance: number, { bounds, object }: Blocker): boolean {
  const reach = distance - TOUCHING;
  if (entryDistance(ray, bounds) >= reach) return false;
  if (!object) return true;
  caster.set(ray.origin, ray.direction);
  caster.near = 0;
  caster.far = reach;
  return caster.intersectObject(object).some(hit => visibleInTree(hit.object));
}

export function boatInSight(
  camera: Camera,
  point: Vector3,
  W: number,
  H: number,
  blockers: readonly Blocker[],
): boolean {
  const { x, y } = point.clone().project(camera);
  const [left, top] = [((x + 1) * W) / 2, ((1 - y) * H) / 2];
  if (left < FRAME.side || left > W - FRAME.side || top < FRAME.top || top > H - FRAME.bottom) return false;
  caster.set(camera.position, point.clone().sub(camera.position).normalize());
  const ray = caster.ray.clone();
  const distance = point.distanceTo(camera.position);
  return !blockers.some(blocker => rayBlocked(ray, distance, blocker));
}
