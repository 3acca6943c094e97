// Finds the thing that a finger means: the one that it touches, or a small one that lies there. Only if it touches
// nothing, the nearest thing around it counts.

import { type Object3D, Raycaster, Vector2 } from 'three';
import { apart, type ScreenPoint } from '../../core/screenPoint';
import { visibleInTree } from '../../world/kit/visibleInTree';
import type { ActivityStage } from '../ActivityStage';
import { gapTo, meshesOf, type Outline, outlineOf } from './outline';

/** All in layout pixels. */
const REACH = {
  /** How far around its outline a thing is found. */
  around: 22,
  /** How far from its middle it is found at least, however small it is. */
  least: 34,
  /** How far around its outline a thing is found if the finger touches another one. */
  there: 6,
  /** A thing whose middle is this near to the finger may be meant although the finger touches another one. */
  middle: 12,
};
/** A thing under the finger that isn't in front of all others counts as this far away, in layout pixels. */
const BEHIND = 4;
/** A place that would be a mistake counts as this much farther away, in layout pixels. */
const DOUBT = 12;
/** Added to the distance of a thing that comes `last`: more than any distance in reach. */
const LAST = 100;
/**
 * A thing can lie on another one if it is smaller than this, in layout pixels, and smaller than this part of the other.
 */
const SMALL = { most: 48, part: 0.7 };

export interface Meanable {
  object: Object3D;
  /** For a place that has no shape, or is larger than its shape: its radius, in world units. */
  room?: number;
  /** Found only by a direct hit, and only if no other thing was hit. */
  last?: boolean;
  /** Only another name for a thing. Where the finger touches a thing itself, that one is meant. */
  named?: boolean;
  /** What is in the hand would be a mistake here: found only by a direct hit, and only if no right place is as near. */
  wrong?: boolean;
}

/** The thing that is nearest to any of the points. The first point is the finger itself. */
export function meantAt<Thing extends Meanable>(
  stage: ActivityStage,
  points: readonly ScreenPoint[],
  things: readonly Thing[],
): Thing | undefined {
  const shown = shownObjects(stage, things);
  const front = frontmost(stage, points[0], shown);
  const touched = front && outlineOf(stage, front, shown);
  // If the thing under the finger would be a mistake, keep looking nearby.
  const isSure = things.some(({ object, wrong }) => object === front && !wrong);

  const distanceTo = ({ object, room, last, named, wrong }: Thing): number | undefined => {
    if (object === front) return 0;
    const outline = outlineOf(stage, object, shown, room);
    if (!outline) return;
    const gap = Math.min(...points.map(point => gapTo(outline, point)));
    const off = Math.min(...points.map(point => apart(outline.middle, point)));
    // Where outlines overlap, the nearest middle decides.
    const far = gap + off / 1000;
    if (gap > 0 && (last || wrong)) return;
    if (gap > (isSure ? REACH.there : reachAround(outline))) return;
    if (!touched) return BEHIND + far;
    const isSmall = !named && sizeOf(outline) < Math.min(SMALL.most, SMALL.part * sizeOf(touched));
    const isThere = off < REACH.middle || gapTo(touched, outline.middle) === 0;
    if (belongs(object, front) || (isSmall && isThere)) return far - REACH.there;
    return !isSure || off < REACH.middle || belongs(front, object) ? BEHIND + far : undefined;
  };

  let best: { thing: Thing; far: number } | undefined;
  for (const thing of things) {
    const near = shown.has(thing.object) ? distanceTo(thing) : undefined;
    if (near === undefined) continue;
    const far = near + (thing.last ? LAST : 0) + (thing.wrong ? DOUBT : 0);
    if (!best || far < best.far) best = { thing, far };
  }
  return best?.thing;
}

/** The thing whose surface the finger touches. */
export function touchedAt<Thing extends Meanable>(
  stage: ActivityStage,
  finger: ScreenPoint,
  things: readonly Thing[],
): Thing | undefined {
  const front = frontmost(stage, finger, shownObjects(stage, things));
  return things.find(({ object }) => object === front);
}

const sizeOf = ({ width, height }: Outline) => Math.max(width, height);

/** How far around its outline a finger that touches nothing finds a thing, in layout pixels. */
export const reachAround = ({ width, height }: Pick<Outline, 'width' | 'height'>) =>
  Math.max(REACH.around, REACH.least - Math.min(width, height) / 2);

function belongs({ parent }: Object3D, to: Object3D): boolean {
  return parent !== null && (parent === to || belongs(parent, to));
}

function shownObjects({ root }: ActivityStage, things: readonly Meanable[]): ReadonlySet<Object3D> {
  root.updateWorldMatrix(true, true);
  return new Set(things.map(({ object }) => object).filter(visibleInTree));
}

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
