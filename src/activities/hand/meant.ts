// Which thing a finger means: the one that is seen under it, or else the nearest one around it. Only things that can be
// meant are asked, so whatever is used up hides nobody.

import { type Object3D, Raycaster, Vector2 } from 'three';
import { visibleInTree } from '../../world/kit/visibleInTree';
import type { ActivityStage, ScreenPoint } from '../ActivityStage';
import { gapTo, meshesOf, type Outline, outlineOf } from './outline';

/** All in layout pixels. */
const REACH = {
  /** So far around its outline a thing is found. */
  around: 22,
  /** So far from its middle at least, however small it is. */
  least: 34,
  /** What lies under the finger, but behind another thing, counts as so far away. */
  behind: 4,
  /** A small thing, or one that lies on another, is found before a large one that the finger touches so near to it. */
  beside: 10,
};
/** In layout pixels: what is narrower is small. */
const SMALL = 48;
/** Beside a thing that the finger touches, only what is so much smaller is small: neither of two alike hides the other. */
const ALIKE = 0.7;

export interface Meanable {
  object: Object3D;
  /** The radius in the world of a place that has no shape of its own, or is larger than its shape. */
  room?: number;
  /** Counts as so much farther away than it is, in layout pixels: what is less likely to be meant. */
  doubt?: number;
  /** Only a finger that lies on it means it. */
  strict?: boolean;
}

/** The nearest of these things to any of the points; the first point is the finger itself. */
export function meantAt<Thing extends Meanable>(
  stage: ActivityStage,
  points: readonly ScreenPoint[],
  things: readonly Thing[],
): Thing | undefined {
  const there = things.filter(({ object }) => visibleInTree(object));
  if (there.length === 0) return;
  stage.root.updateWorldMatrix(true, true);
  const objects = new Set(there.map(({ object }) => object));
  const front = frontmost(stage, points[0], objects);
  const touched = front && outlineOf(stage, front, objects);
  let best: { thing: Thing; far: number } | undefined;
  for (const thing of there) {
    const outline = outlineOf(stage, thing.object, objects, thing.room);
    if (!outline) continue;
    const isTouched = thing.object === front;
    const far = isTouched ? 0 : distance(outline, points, thing.strict);
    if (far === undefined) continue;
    const small = touched && !isTouched ? Math.min(SMALL, ALIKE * sizeOf(touched)) : SMALL;
    const first = sizeOf(outline) < small || ridesOn(thing.object, front);
    const counted = far + (thing.doubt ?? 0) - (first ? REACH.beside : 0);
    if (!best || counted < best.far) best = { thing, far: counted };
  }
  return best?.thing;
}

const sizeOf = ({ width, height }: Outline) => Math.max(width, height);

function ridesOn({ parent }: Object3D, other: Object3D | undefined): boolean {
  return parent !== null && (parent === other || ridesOn(parent, other));
}

/** Nothing when it is out of reach. Where outlines overlap, the nearest middle tells. */
function distance(outline: Outline, points: readonly ScreenPoint[], strict = false): number | undefined {
  const { middle, width, height } = outline;
  const reach = strict ? 0 : Math.max(REACH.around, REACH.least - Math.min(width, height) / 2);
  const gap = Math.min(...points.map(point => gapTo(outline, point)));
  const off = Math.min(...points.map(({ x, y }) => Math.hypot(x - middle.x, y - middle.y)));
  return gap > reach ? undefined : REACH.behind + gap + off / 1000;
}

/** The thing whose surface the finger touches. */
function frontmost(stage: ActivityStage, { x, y }: ScreenPoint, objects: ReadonlySet<Object3D>) {
  const rays = new Raycaster();
  rays.setFromCamera(new Vector2((2 * x) / stage.W - 1, 1 - (2 * y) / stage.H), stage.camera);
  let nearest: { object: Object3D; distance: number } | undefined;
  for (const object of objects) {
    const [hit] = rays.intersectObjects([...meshesOf(object, objects)], false);
    if (hit && (!nearest || hit.distance < nearest.distance)) nearest = { object, distance: hit.distance };
  }
  return nearest?.object;
}
