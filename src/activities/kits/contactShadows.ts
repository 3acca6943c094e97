// Lays soft shadows where things touch what they stand on, so that nothing seems to hover. The shadows find the ground
// by themselves: a thing that is lifted loses its shadow, and one that hangs in the air has none.

import { Box3, Matrix4, type Object3D, Quaternion, Vector3 } from 'three';
import { ease } from '../../world/kit/easing';
import { copyPoints } from '../../world/kit/joinShapes';
import { visibleInTree } from '../../world/kit/visibleInTree';
import type { ActivityStage } from '../ActivityStage';
import { type Ground, Grounds, hangsIn } from './ground';
import { type SoftSpot, SoftSpots } from './SoftSpots';
import { hasOwnRays, isSolid } from './solids';

/** How dark the middle of a shadow is. */
const STRENGTH = 0.55;
/**
 * The lowest part of a thing, as a part of its height, that counts as its feet; and how much wider than the feet their
 * shadow is.
 */
const SOLE = { height: 0.14, spread: 1.7 };
/**
 * A low part that ends higher above the ground than this, in parts of the thing's height, only hangs there and is no
 * foot.
 */
const HANGS = 0.05;
/**
 * In parts of the shadow's radius. `up`: the height at which a lifted thing has lost its shadow. `down`: how deep a
 * thing may have sunk into the ground. `step`: how far a thing moves before its ground is looked for again.
 */
const REACH = { up: 0.5, down: 0.1, step: 0.06 };
/**
 * A thing that is this many times longer than deep may stand on several feet in a row. Two feet are at least `gap`
 * apart, in parts of its length.
 */
const ROW = { shape: 2, gap: 0.08 };
/** Things that pop up start with almost no size. Below this scale they have no shadow. */
const SMALLEST = 0.01;
/** A thing that touches the ground over a larger radius than this lies there rather than stands, and has no shadow. */
const LARGEST = 2.4;
/** A thing that is lower than this part of its width belongs to the ground, such as a hollow in the sand. */
const FLAT = 0.06;
/** How far a shadow lies above the ground, so that the two don't flicker through each other. */
const LIFT = 0.012;
const UP = new Vector3(0, 1, 0);

/** Where a thing touches the ground. */
interface Foot {
  /** In the thing's own space. */
  middle: Vector3;
  /** Half the width and depth of its shadow, for a thing of scale 1. */
  width: number;
  depth: number;
  /** Where the foot was when its ground was last looked for. */
  asked?: Vector3;
  ground?: Ground;
}

interface Mark {
  thing: Object3D;
  feet?: readonly Foot[];
}

const shadowsOf = new WeakMap<ActivityStage, ContactShadows>();
const standing = new WeakSet<Object3D>();

/** Gives things a soft shadow on whatever they stand on. The shadow moves with its thing and disappears with it. */
export function groundThings(stage: ActivityStage, ...things: readonly Object3D[]): void {
  contactShadows(stage).follow(things);
}

/** Marks a part of the scenery that `groundScenery` gives a shadow. */
export function stands<T extends Object3D>(thing: T): T {
  standing.add(thing);
  return thing;
}

/**
 * Gives each part of the scenery that `stands` has marked a shadow that stays where it is. Call it before the scenery
 * is merged. The shadows end with the scenery as a whole.
 */
export function groundScenery(stage: ActivityStage, scenery: Object3D): void {
  contactShadows(stage).keep(scenery);
}

function contactShadows(stage: ActivityStage): ContactShadows {
  let shadows = shadowsOf.get(stage);
  if (!shadows) {
    const made = new ContactShadows(stage.root);
    shadowsOf.set(stage, made);
    // By then everything is posed for the frame.
    stage.scene.onBeforeRender = () => made.lay();
    shadows = made;
  }
  return shadows;
}

class ContactShadows {
  private marks: Mark[] = [];
  private still: { scenery: Object3D; spots: SoftSpot[] }[] = [];
  private readonly spots: SoftSpots;

  constructor(private readonly root: Object3D) {
    this.spots = new SoftSpots(root);
  }

  follow(things: readonly Object3D[]): void {
    this.marks.push(...things.map(thing => ({ thing })));
  }

  keep(scenery: Object3D): void {
    this.root.updateWorldMatrix(true, true);
    const grounds = new Grounds(this.root);
    scenery.traverse(thing => {
      if (standing.has(thing)) this.still.push({ scenery, spots: spotsUnder({ thing }, grounds) });
    });
  }

  lay(): void {
    const { root } = this;
    this.still = this.still.filter(({ scenery }) => hangsIn(scenery, root));
    this.marks = this.marks.filter(({ thing }) => hangsIn(thing, root));
    const grounds = new Grounds(root);
    const moving = this.marks.flatMap(mark => (visibleInTree(mark.thing) ? spotsUnder(mark, grounds) : []));
    this.spots.show([...this.still.flatMap(({ spots }) => spots), ...moving]);
  }
}

function spotsUnder(mark: Mark, grounds: Grounds): SoftSpot[] {
  if (scaleOf(mark.thing) < SMALLEST) return [];
  mark.feet ??= feetOf(mark.thing);
  return mark.feet.flatMap(foot => spotUnder(foot, mark.thing, grounds) ?? []);
}

/** The shadow under a foot. Its ground is remembered until the foot has moved on. */
function spotUnder(foot: Foot, thing: Object3D, grounds: Grounds): SoftSpot | undefined {
  const { middle, width, depth } = foot;
  const scale = scaleOf(thing);
  const at = middle.clone().applyMatrix4(thing.matrixWorld);
  const radius = scale * Math.max(width, depth);
  if (radius > LARGEST) return;
  if (!foot.asked || foot.asked.distanceTo(at) > REACH.step * radius) {
    foot.asked = at;
    foot.ground = grounds.below(at, REACH.down * radius, REACH.up * radius, thing);
  }
  if (!foot.ground) return;
  const { height, normal } = foot.ground;
  const strength = STRENGTH * (1 - ease((at.y - height) / (REACH.up * radius)));
  if (strength <= 0) return;
  const turn = new Quaternion().setFromUnitVectors(UP, normal).multiply(headingOf(thing));
  const place = new Vector3(at.x, height, at.z).addScaledVector(normal, LIFT);
  const size = new Vector3(width, 1, depth).multiplyScalar(scale);
  return { place: new Matrix4().compose(place, turn, size), strength };
}

const scaleOf = ({ matrixWorld }: Object3D): number => new Vector3().setFromMatrixScale(matrixWorld).x;

/** A thing's rotation around the vertical. */
function headingOf({ matrixWorld }: Object3D): Quaternion {
  const { x, z } = new Vector3(1, 0, 0).transformDirection(matrixWorld);
  return new Quaternion().setFromAxisAngle(UP, Math.atan2(-z, x));
}

/** The feet of a thing as it is posed now: it may lie on its side. */
function feetOf(thing: Object3D): Foot[] {
  const surfaces = surfacesOf(thing);
  const { min, max } = boxAround(surfaces.map(({ box }) => box));
  const high = max.y - min.y;
  if (high < FLAT * (max.x - min.x)) return [];
  const low = min.y + SOLE.height * high;
  const feet = rowOf(
    surfaces.filter(({ box }) => box.min.y <= low),
    low,
  );
  const standing = feet.filter(foot => foot.min.y <= min.y + HANGS * high);
  return standing.map(foot => {
    const { x, z } = foot.getSize(new Vector3()).multiplyScalar(SOLE.spread / 2 / scaleOf(thing));
    const middle = foot.getCenter(new Vector3()).setY(min.y).applyQuaternion(headingOf(thing));
    return { middle: thing.worldToLocal(middle), width: x, depth: z };
  });
}

/** A box around each foot, or one around all if they don't stand in a row. */
function rowOf(surfaces: readonly Surface[], top: number): Box3[] {
  const whole = boxAround(surfaces.map(surface => lowPart(surface, top)));
  const { x, z } = whole.getSize(new Vector3());
  const along = x > z ? 'x' : 'z';
  const length = Math.max(x, z);
  if (length < ROW.shape * Math.min(x, z)) return [whole];
  const feet: Box3[] = [];
  const parts = surfaces.flatMap(surface => lowTriangles(surface, top));
  for (const part of parts.sort((a, b) => a.min[along] - b.min[along])) {
    const last = feet.at(-1);
    if (last && part.min[along] < last.max[along] + ROW.gap * length) last.union(part);
    else feet.push(part);
  }
  return feet;
}

function boxAround(parts: readonly Box3[]): Box3 {
  const box = new Box3();
  for (const part of parts) box.union(part);
  return box;
}

/** Plain numbers, for speed: things are rebuilt after many a move, and the next frame waits for this. */
interface Surface {
  points: Float64Array;
  box: Box3;
  /** The points of each triangle in turn. Without this, every three points are a triangle. */
  corners?: ArrayLike<number>;
}

const point = new Vector3();

/** The surfaces of a thing, turned so that boxes lie along its own sides. */
function surfacesOf(thing: Object3D): Surface[] {
  const toFront = new Matrix4().makeRotationFromQuaternion(headingOf(thing).invert());
  const surfaces: Surface[] = [];
  thing.traverseVisible(part => {
    if (!isSolid(part) || hasOwnRays(part)) return;
    const { index, attributes } = part.geometry;
    const { array } = attributes.position;
    const points = new Float64Array(array.length);
    copyPoints(array, points, 0, toFront.clone().multiply(part.matrixWorld));
    surfaces.push({ points, box: new Box3().setFromArray(points), corners: index?.array });
  });
  return surfaces;
}

/** A box around the points below `top`. */
function lowPart({ points }: Surface, top: number): Box3 {
  const part = new Box3();
  for (let at = 0; at < points.length; at += 3)
    if (points[at + 1] <= top) part.expandByPoint(point.fromArray(points, at));
  return part;
}

/** For each triangle that reaches below `top`, a box around its points down there. */
function lowTriangles({ points, corners }: Surface, top: number): Box3[] {
  const found: Box3[] = [];
  const count = corners?.length ?? points.length / 3;
  let part: Box3 | undefined;
  for (let i = 0; i < count; i++) {
    if (i % 3 === 0) part = undefined;
    const at = 3 * (corners ? corners[i] : i);
    if (points[at + 1] > top) continue;
    if (!part) {
      part = new Box3();
      found.push(part);
    }
    part.expandByPoint(point.fromArray(points, at));
  }
  return found;
}
