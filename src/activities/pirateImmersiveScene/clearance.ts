// Whether a ball can leave the ship without touching it.

import { Box3, type Object3D, Ray, Vector3, type Vector3Like } from 'three';
import { visibleInTree } from '../../world/kit/visibleInTree';
import { ballisticPoint } from '../pirateSailing';
import type { Cannon } from './cannon';
import { LID_OPEN } from './chest';
import { BALL_RADIUS } from './rules';
import { entryDistance } from './sight';

const STEPS = 32;
const SPARE = 0.015;
const BARREL_RADIUS = 0.515;

/** A part of the ship and its box in the world. The box of a part of the chest's lid covers the lid's whole turn. */
export interface ObstacleBounds {
  object: Object3D;
  bounds: Box3;
}

export function sweepObstacleBounds(objects: readonly Object3D[], hinge?: Object3D): ObstacleBounds[] {
  const boxOf = (object: Object3D) => new Box3().setFromObject(object, true);
  const obstacles = objects.map(object => ({ object, bounds: boxOf(object) }));
  if (!hinge) return obstacles;
  const angle = hinge.rotation.x;
  const hanging = new Set<Object3D>();
  hinge.traverse(part => hanging.add(part));
  for (const turn of [0, LID_OPEN]) {
    hinge.rotation.x = turn;
    hinge.updateWorldMatrix(true, true);
    for (const { object, bounds } of obstacles) if (hanging.has(object)) bounds.union(boxOf(object));
  }
  hinge.rotation.x = angle;
  hinge.updateWorldMatrix(true, true);
  return obstacles;
}

function stepBlocked(from: Vector3, to: Vector3, box: Box3): boolean {
  if (box.containsPoint(from) || box.containsPoint(to)) return true;
  const way = to.clone().sub(from);
  const length = way.length();
  return length > 0 && entryDistance(new Ray(from, way.normalize()), box) <= length;
}

/** Whether a ball on this flight passes everything on the ship that can be seen. */
export function arcClear(
  from: Vector3Like,
  to: Vector3Like,
  arc: number,
  obstacles: readonly ObstacleBounds[],
  radius = BALL_RADIUS,
): boolean {
  const boxes = obstacles
    .filter(({ object }) => visibleInTree(object))
    .map(({ bounds }) => bounds.clone().expandByScalar(radius + SPARE));
  let last = new Vector3(from.x, from.y, from.z);
  for (let step = 1; step <= STEPS; step++) {
    const { x, y, z } = ballisticPoint(from, to, step / STEPS, arc);
    const next = new Vector3(x, y, z);
    if (boxes.some(box => stepBlocked(last, next, box))) return false;
    last = next;
  }
  return true;
}

/** Whether the barrel, as it is tilted now, stays clear of its own carriage. */
export function barrelClear({ root, breech, muzzle, carriage }: Cannon): boolean {
  const inCannon = (anchor: Object3D) => root.worldToLocal(anchor.getWorldPosition(new Vector3()));
  const [from, to] = [inCannon(breech), inCannon(muzzle)];
  return !carriage.some(box => stepBlocked(from, to, box.clone().expandByScalar(BARREL_RADIUS)));
}

/** Whether a ball can go from the cannon, as it stands now, to where it is aimed. */
export function shotClear(
  cannon: Cannon,
  to: Vector3Like,
  arc: number,
  obstacles: readonly ObstacleBounds[],
): boolean {
  const muzzle = cannon.muzzle.getWorldPosition(new Vector3());
  const breech = cannon.breech.getWorldPosition(new Vector3());
  const barrel = 0.4;
  return (
    barrelClear(cannon) &&
    arcClear(muzzle, to, arc, obstacles) &&
    arcClear(breech, muzzle, 0, obstacles, barrel)
  );
}
