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
/**
 * In parts of the shadow's radius: how high a thing has lost it, how deep one may have sunk in, and how far one moves
 * before its ground is looked for again.
 */
const REACH = { up: 0.5, down: 0.1, step: 0.06 };
/** Things that pop up begin as nothing. */
const SMALLEST = 0.01;
/** Between the posts of larger ones the ground lies open. */
const LARGEST = 2.4;
/** What is no higher than this part of its width lies in the ground, as a place in the sand does. */
const FLAT = 0.06;
/** Above the ground, so that the two are not drawn through each other. */
const LIFT = 0.012;
const UP = new Vector3(0, 1, 0);

/** What of a thing touches the ground. */
interface Sole {
  /** In the thing's own measure. */
  middle: Vector3;
  /** Half its width and depth, for a thing of scale 1. */
  width: number;
  depth: number;
}

interface Mark {
  thing: Object3D;
  sole?: Sole;
  /** Where the thing was when its ground was looked for. */
  asked?: Vector3;
  ground?: Ground;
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
  private still: { scenery: Object3D; spot: SoftSpot }[] = [];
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
      const spot = standing.has(thing) && spotUnder({ thing }, grounds);
      if (spot) this.still.push({ scenery, spot });
    });
  }

  lay(): void {
    const { root } = this;
    this.still = this.still.filter(({ scenery }) => hangsIn(scenery, root));
    this.marks = this.marks.filter(({ thing }) => hangsIn(thing, root));
    const grounds = new Grounds(root);
    const moving = this.marks.map(mark => visibleInTree(mark.thing) && spotUnder(mark, grounds));
    this.spots.show([...this.still.map(({ spot }) => spot), ...moving.filter(spot => spot !== false)]);
  }
}

/** Remembers the ground in the mark, until the thing has moved on. */
function spotUnder(mark: Mark, grounds: Grounds): SoftSpot | false {
  const { thing } = mark;
  const { matrixWorld } = thing;
  const scale = scaleOf(thing);
  if (scale < SMALLEST) return false;
  mark.sole ??= soleOf(thing);
  const { middle, width, depth } = mark.sole;
  const at = middle.clone().applyMatrix4(matrixWorld);
  const radius = scale * Math.max(width, depth);
  if (radius > LARGEST) return false;
  if (!mark.asked || mark.asked.distanceTo(at) > REACH.step * radius) {
    mark.asked = at;
    mark.ground = grounds.below(at, REACH.down * radius, REACH.up * radius, thing);
  }
  if (!mark.ground) return false;
  const { height, normal } = mark.ground;
  const strength = STRENGTH * (1 - ease((at.y - height) / (REACH.up * radius)));
  if (strength <= 0) return false;
  const turn = new Quaternion().setFromUnitVectors(UP, normal).multiply(headingOf(thing));
  const foot = new Vector3(at.x, height, at.z).addScaledVector(normal, LIFT);
  const size = new Vector3(width, 1, depth).multiplyScalar(scale);
  return { place: new Matrix4().compose(foot, turn, size), strength };
}

const scaleOf = ({ matrixWorld }: Object3D): number => new Vector3().setFromMatrixScale(matrixWorld).x;

/** How a thing is turned on the ground. */
function headingOf({ matrixWorld }: Object3D): Quaternion {
  const { x, z } = new Vector3(1, 0, 0).transformDirection(matrixWorld);
  return new Quaternion().setFromAxisAngle(UP, Math.atan2(-z, x));
}

/** As the thing is posed now; it may lie on its side. */
function soleOf(thing: Object3D): Sole {
  const box = boxBelow(thing, Number.POSITIVE_INFINITY);
  const high = box.max.y - box.min.y;
  const sole = boxBelow(thing, box.min.y + SOLE.height * high);
  const isFlat = high < FLAT * (box.max.x - box.min.x);
  if (sole.isEmpty() || isFlat) return { middle: new Vector3(), width: 0, depth: 0 };
  const { x, z } = sole.getSize(new Vector3()).multiplyScalar(SOLE.spread / 2 / scaleOf(thing));
  const middle = sole.getCenter(new Vector3()).setY(sole.min.y).applyQuaternion(headingOf(thing));
  return { middle: thing.worldToLocal(middle), width: x, depth: z };
}

/** Around all that lies lower than this, as wide and deep as the thing is seen from its own front. */
function boxBelow(thing: Object3D, top: number): Box3 {
  const box = new Box3();
  const toFront = new Matrix4().makeRotationFromQuaternion(headingOf(thing).invert());
  const point = new Vector3();
  thing.traverseVisible(part => {
    if (!isSolid(part)) return;
    const { position } = part.geometry.attributes;
    const matrix = toFront.clone().multiply(part.matrixWorld);
    for (let i = 0; i < position.count; i++) {
      point.fromBufferAttribute(position, i).applyMatrix4(matrix);
      if (point.y <= top) box.expandByPoint(point);
    }
  });
  return box;
}
