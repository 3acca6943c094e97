// Soft shadows where things touch what they stand on, so that nothing seems to hover. They find the ground by
// themselves: what is lifted loses its shadow, and what hangs in the air has none.

import { Box3, Matrix4, type Object3D, Quaternion, Vector3 } from 'three';
import { ease } from '../../world/kit/easing';
import { visibleInTree } from '../../world/kit/visibleInTree';
import type { ActivityStage } from '../ActivityStage';
import { type Ground, Grounds, hangsIn, isSolid } from './ground';
import { type SoftSpot, SoftSpots } from './softSpots';

/** How dark the middle is. */
const STRENGTH = 0.55;
/** The part of a thing's height that counts as touching the ground, and how far the shadow reaches beyond it. */
const SOLE = { height: 0.14, spread: 1.7 };
/** In parts of the thing's height: what hangs higher beside its feet is none of them. */
const HANGS = 0.05;
/**
 * In parts of the shadow's radius: how high a thing has lost it, how deep one may have sunk in, and how far one moves
 * before its ground is looked for again.
 */
const REACH = { up: 0.5, down: 0.1, step: 0.06 };
/** What is so much longer than it is deep stands on several feet in a row, if they lie this part of its length apart. */
const ROW = { shape: 2, gap: 0.08 };
/** Things that pop up begin as nothing. */
const SMALLEST = 0.01;
/** What touches the ground all over such a length lies there, and does not stand. */
const LARGEST = 2.4;
/** What is no higher than this part of its width lies in the ground, as a place in the sand does. */
const FLAT = 0.06;
/** Above the ground, so that the two are not drawn through each other. */
const LIFT = 0.012;
const UP = new Vector3(0, 1, 0);

/** Where a thing touches the ground. */
interface Foot {
  /** In the thing's own measure. */
  middle: Vector3;
  /** Half its width and depth, for a thing of scale 1. */
  width: number;
  depth: number;
  /** Where it was when its ground was looked for. */
  asked?: Vector3;
  ground?: Ground;
}

interface Mark {
  thing: Object3D;
  feet?: readonly Foot[];
}

const shadowsOf = new WeakMap<ActivityStage, ContactShadows>();
const standing = new WeakSet<Object3D>();

/** Gives things a soft shadow on whatever they stand on. It goes with them, and ends with them. */
export function groundThings(stage: ActivityStage, ...things: readonly Object3D[]): void {
  contactShadows(stage).follow(things);
}

/** Tells `groundScenery` that this is one of the things that stand about. */
export function stands<T extends Object3D>(thing: T): T {
  standing.add(thing);
  return thing;
}

/** The same for scenery that will not move, before it is merged. The shadows end with it as a whole. */
export function groundScenery(stage: ActivityStage, scenery: Object3D): void {
  contactShadows(stage).keep(scenery);
}

function contactShadows(stage: ActivityStage): ContactShadows {
  let shadows = shadowsOf.get(stage);
  if (!shadows) {
    const made = new ContactShadows(stage.root);
    shadowsOf.set(stage, made);
    // When all is posed for the frame.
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

/** Remembers the ground under the foot, until it has moved on. */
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

/** How a thing is turned on the ground. */
function headingOf({ matrixWorld }: Object3D): Quaternion {
  const { x, z } = new Vector3(1, 0, 0).transformDirection(matrixWorld);
  return new Quaternion().setFromAxisAngle(UP, Math.atan2(-z, x));
}

/** As the thing is posed now; it may lie on its side. */
function feetOf(thing: Object3D): Foot[] {
  const surfaces = surfacesOf(thing);
  const { min, max } = boxAround(surfaces.map(({ box }) => box));
  const high = max.y - min.y;
  if (high < FLAT * (max.x - min.x)) return [];
  const low = min.y + SOLE.height * high;
  const feet = rowOf(surfaces.flatMap(surface => (surface.box.min.y > low ? [] : lowParts(surface, low))));
  const standing = feet.filter(foot => foot.min.y <= min.y + HANGS * high);
  return standing.map(foot => {
    const { x, z } = foot.getSize(new Vector3()).multiplyScalar(SOLE.spread / 2 / scaleOf(thing));
    const middle = foot.getCenter(new Vector3()).setY(min.y).applyQuaternion(headingOf(thing));
    return { middle: thing.worldToLocal(middle), width: x, depth: z };
  });
}

/** Boxes around the feet; what does not stand in a row counts as one. */
function rowOf(parts: Box3[]): Box3[] {
  const whole = boxAround(parts);
  const { x, z } = whole.getSize(new Vector3());
  const along = x > z ? 'x' : 'z';
  const length = Math.max(x, z);
  if (length < ROW.shape * Math.min(x, z)) return [whole];
  const feet: Box3[] = [];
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

/** Plain numbers: things are built anew after many a move, and its next frame waits for this. */
interface Surface {
  points: Float64Array;
  box: Box3;
  /** Three to a triangle; without them the points themselves are. */
  corners?: ArrayLike<number>;
}

const point = new Vector3();

/** As the thing is seen from its own front. */
function surfacesOf(thing: Object3D): Surface[] {
  const toFront = new Matrix4().makeRotationFromQuaternion(headingOf(thing).invert());
  const surfaces: Surface[] = [];
  thing.traverseVisible(part => {
    if (!isSolid(part)) return;
    const { index, attributes } = part.geometry;
    const matrix = toFront.clone().multiply(part.matrixWorld);
    const points = new Float64Array(3 * attributes.position.count);
    const box = new Box3();
    for (let i = 0; i < attributes.position.count; i++) {
      point
        .fromBufferAttribute(attributes.position, i)
        .applyMatrix4(matrix)
        .toArray(points, 3 * i);
      box.expandByPoint(point);
    }
    surfaces.push({ points, box, corners: index?.array });
  });
  return surfaces;
}

/** Of each triangle that comes so low, what does. */
function lowParts({ points, corners }: Surface, top: number): Box3[] {
  const found: Box3[] = [];
  const count = corners?.length ?? points.length / 3;
  const placeOf = (corner: number) => 3 * (corners ? corners[corner] : corner);
  for (let i = 0; i < count; i += 3) {
    const low = [i, i + 1, i + 2].map(placeOf).filter(at => points[at + 1] <= top);
    if (low.length === 0) continue;
    const part = new Box3();
    for (const at of low) part.expandByPoint(point.fromArray(points, at));
    found.push(part);
  }
  return found;
}
