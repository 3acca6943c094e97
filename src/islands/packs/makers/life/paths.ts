// The paths of the workshops' animals: smooth curves through a few points, and flights around solid things.

import { type Box3, Vector3 } from 'three';
import { headingVector } from '../../../../activities/ambient/motion';
import { clamp01 } from '../../../../world/kit/easing';

const { floor, max, min, PI, sin } = Math;

export type Path = readonly Vector3[];

/** The point at `part` of a path, from 0 to 1. Each stretch between two points counts the same, whatever its length. */
export function splinePoint(points: Path, part: number, out = new Vector3()): Vector3 {
  const last = points.length - 1;
  if (last === 0) return out.copy(points[0]);
  const along = clamp01(part) * last;
  const i = min(last - 1, floor(along));
  const f = along - i;
  const weights = [
    -0.5 * f ** 3 + f ** 2 - 0.5 * f,
    1.5 * f ** 3 - 2.5 * f ** 2 + 1,
    -1.5 * f ** 3 + 2 * f ** 2 + 0.5 * f,
    0.5 * f ** 3 - 0.5 * f ** 2,
  ];
  out.set(0, 0, 0);
  weights.forEach((weight, k) => {
    out.addScaledVector(points[max(0, min(last, i + k - 1))], weight);
  });
  return out;
}

export interface FlightRoom {
  boxes: readonly Box3[];
  /** The radius that the bird needs. */
  radius: number;
  ceiling?: number;
}

const SAMPLES = 240;

/** Whether a path is free. Within `ends` of its ends it may touch things: the bird sits on them. */
function pathClear(
  points: Path,
  { boxes, radius, ceiling = Number.POSITIVE_INFINITY }: FlightRoom,
  ends = 0,
): boolean {
  const point = new Vector3();
  const [first, last] = [points[0], points[points.length - 1]];
  for (let k = 0; k <= SAMPLES; k++) {
    splinePoint(points, k / SAMPLES, point);
    if (point.distanceTo(first) < ends || point.distanceTo(last) < ends) continue;
    if (point.y + radius > ceiling) return false;
    if (boxes.some(box => box.distanceToPoint(point) < radius)) return false;
  }
  return true;
}

const raised = ({ x, y, z }: Vector3, by: number) => new Vector3(x, y + by, z);

/** A flight from perch to perch: up, over the things in between as low as possible, and down. */
export function perchFlightPath(from: Vector3, to: Vector3, room: FlightRoom): Vector3[] | undefined {
  for (let step = 0; step < 18; step++) {
    const cruise = max(from.y, to.y) + 1 + 0.35 * step;
    if (cruise + room.radius > (room.ceiling ?? Number.POSITIVE_INFINITY)) return;
    const over = [0.3, 0.7].map(part => from.clone().lerp(to, part).setY(cruise));
    const path = [from.clone(), raised(from, 0.7), ...over, raised(to, 0.7), to.clone()];
    if (pathClear(path, room, 0.75)) return path;
  }
}

/** The height of the highest thing on a straight way over the ground. */
function obstacleTop(
  origin: Vector3,
  direction: Vector3,
  distance: number,
  boxes: readonly Box3[],
  pad: number,
): number {
  let top = Number.NEGATIVE_INFINITY;
  for (let way = 0.2; way <= distance; way += 0.2) {
    const { x, z } = origin.clone().addScaledVector(direction, way);
    for (const { min: low, max: high } of boxes) {
      const under = x >= low.x - pad && x <= high.x + pad && z >= low.z - pad && z <= high.z + pad;
      if (under) top = max(top, high.y);
    }
  }
  return top;
}

const TURNS = [0, 0.35, -0.35, 0.7, -0.7, 1.1, -1.1, 1.6, -1.6, 2.2, -2.2, PI];
const AWAY = 22;
const CLIMB = 0.9;

/** A flight out of the picture, as straight ahead as possible. */
export function takeOffPath(from: Vector3, heading: number, room: FlightRoom): Vector3[] | undefined {
  const { boxes, radius, ceiling = Number.POSITIVE_INFINITY } = room;
  for (const turn of TURNS) {
    const way = headingVector(heading + turn);
    const top = obstacleTop(from, way, AWAY, boxes, radius + 0.35);
    const cruise = max(from.y + 2.2, top + radius + 0.8);
    if (cruise + radius > ceiling) continue;
    const run = max(1.6, (cruise - from.y) / CLIMB);
    const at = (distance: number, y: number) => from.clone().addScaledVector(way, distance).setY(y);
    const start = from.y + 0.45;
    const path = [
      from.clone(),
      at(0.35, start),
      ...[0.35, 0.7, 1].map(f => at(0.35 + run * f, start + (cruise - start) * sin((f * PI) / 2))),
      at(0.35 + run + 0.5 * AWAY, cruise + 0.3),
      at(0.35 + run + AWAY, cruise + 0.6),
    ];
    if (pathClear(path, room, 0.5)) return path;
  }
}
