// Tells where a game's picture has room for a guest: the guest must show as a whole, clear of the buttons, the captions
// and what the child touches, with nothing in front of it. A `Room` is a snapshot of one moment; make a new one for the
// next look.

import { type Camera, type Object3D, Ray, Vector3 } from 'three';
import { apart, type ScreenPoint } from '../../core/screenPoint';
import type { ActivityStage } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import { reachAround } from '../hand/meant';
import { gapTo, type Outline, outlineOf } from '../hand/outline';
import { firstSolid, type Solid, solidsUnder } from '../kits/solids';
import type { Ball } from './Guest';

/**
 * The gaps between a guest and the edges of the screen, and between a guest and what the child needs, in layout pixels.
 */
const MARGIN = { edge: 8, thing: 4 };
/** The area that captions take in the middle of the top. On flat screens their letters are smaller. */
const CAPTION = { width: 520, low: 125 };
const FLAT_CAPTION = { width: 360, low: 108 };
const FLAT = 520;
/** The gap beside a caption on narrow screens. */
const ASIDE = 16;
/** A guest of at least this radius is easy to see, in layout pixels. */
const WELL_SEEN = 17;
/** A guest that would look too small is enlarged, by this factor at most. */
export const MOST_GROWTH = 1.8;
/**
 * A guest counts as fully visible if these points of it are: its middle, sides, head and feet, in parts of its radius.
 */
const SEEN = [
  [0, 0],
  [0.6, 0],
  [-0.6, 0],
  [0, 0.3],
  [0, -0.5],
] as const;
/** A guest that only passes must be fully visible on this part of its way. */
const SEEN_WAY = 1 / 3;
/**
 * Scenery this close in front of a guest, in parts of its radius, is the place that it sits on, and doesn't hide it.
 */
const OWN_PLACE = 0.7;
/** A guest counts as behind a thing if it is at least this much farther away, in world units. */
const BEHIND = 0.3;

/** An area that the child must see or reach, in layout pixels. */
export interface Taken extends Pick<Outline, 'corners'> {
  /** How far the area extends around its corners. A round button is one corner with a radius. */
  r?: number;
  /** A finger this close to the thing presses it: the middle of a guest keeps farther away. */
  reach?: number;
  /** Its distance from the camera. Buttons and captions have none: they lie in front of everything. */
  depth?: number;
  /** It shows only now and then: guests that just pass may ignore it. */
  fleeting?: true;
}

/** A ball as it shows on the screen, in layout pixels. */
export interface VisitorDisc extends ScreenPoint {
  r: number;
  visible: boolean;
  /** The distance from the camera to its near side. */
  depth: number;
}

export interface Picture extends Pick<ActivityStage, 'W' | 'H'> {
  camera: Camera;
  root: Object3D;
}

export class Room {
  private found?: readonly Solid[];

  constructor(
    readonly picture: Picture,
    private readonly taken: readonly Taken[] = [],
  ) {
    picture.camera.updateMatrixWorld();
  }

  /** The scenery that can hide a guest or stand in its way. */
  get solids(): readonly Solid[] {
    this.found ??= solidsUnder(this.picture.root);
    return this.found;
  }

  disc(ball: Ball): VisitorDisc {
    return discOf(this.picture, ball);
  }

  /** The factor by which a ball must grow to be easy to see: 1 if it is large enough. */
  growth(ball: Ball): number {
    return Math.max(1, WELL_SEEN / Math.max(this.disc(ball).r, 0.01));
  }

  /** Whether the whole ball is on the screen. Something may still stand in front of it. */
  fitsOnScreen(ball: Ball): boolean {
    const { x, y, r, visible } = this.disc(ball);
    const { W, H } = this.picture;
    const room = r + MARGIN.edge;
    return visible && x >= room && x <= W - room && y >= room && y <= H - room;
  }

  /** Whether the whole ball is on the screen and clear of what the child needs. */
  isFree(ball: Ball): boolean {
    const disc = this.disc(ball);
    const room = disc.r + MARGIN.thing;
    const isClear = (thing: Taken) => gapOf(thing, disc) >= Math.max(room, thing.reach ?? 0);
    return this.fitsOnScreen(ball) && this.taken.every(isClear);
  }

  /** Whether a guest can stay here: the ball is free, and nothing stands in front of it. */
  canStay(ball: Ball): boolean {
    return this.isFree(ball) && !this.hides(ball);
  }

  /** Whether something that the child needs is closer than `reach` to the middle of the disc. */
  touches(disc: VisitorDisc, reach: number): boolean {
    return this.taken.some(thing => gapOf(thing, disc) < reach);
  }

  /** Whether a guest can pass here: off the screen, clear of what the child needs, or behind it. */
  canPass(ball: Ball): boolean {
    const disc = this.disc(ball);
    const isPassed = ({ depth, fleeting }: Taken) =>
      fleeting || (depth !== undefined && disc.depth > depth + BEHIND);
    return !disc.visible || this.taken.every(thing => isPassed(thing) || gapOf(thing, disc) >= disc.r);
  }

  /**
   * Whether a guest that only passes can take this way: it is seen well, and never in front of what the child needs.
   */
  canTake(way: readonly Ball[]): boolean {
    const isSeen = (ball: Ball) => this.fitsOnScreen(ball) && !this.hides(ball);
    let seen = 0;
    // Looking for what hides a ball takes long, so that comes last and ends as soon as enough is seen.
    return (
      way.every(ball => this.canPass(ball)) &&
      way.some(ball => isSeen(ball) && ++seen >= SEEN_WAY * way.length)
    );
  }

  /** Whether something stands between the camera and any part of a ball. */
  hides({ middle, radius }: Ball): boolean {
    const { camera } = this.picture;
    const eye = eyeOf(camera);
    const [right, up] = axesOf(camera);
    return SEEN.some(([aside, above]) => {
      const part = middle
        .clone()
        .addScaledVector(right, aside * radius)
        .addScaledVector(up, above * radius);
      const sight = part.sub(eye);
      const length = Math.max(0, sight.length() - OWN_PLACE * radius);
      return firstSolid(this.solids, new Ray(eye, sight.normalize()), length, camera) !== undefined;
    });
  }
}

export function discOf({ camera, W, H }: Picture, { middle, radius }: Ball): VisitorDisc {
  camera.updateMatrixWorld();
  const toScreen = ({ x, y }: Vector3) => ({ x: ((x + 1) * W) / 2, y: ((1 - y) * H) / 2 });
  const seen = middle.clone().project(camera);
  const [right] = axesOf(camera);
  const centre = toScreen(seen);
  const edge = toScreen(middle.clone().addScaledVector(right, radius).project(camera));
  return {
    ...centre,
    r: apart(edge, centre),
    visible: Math.abs(seen.x) <= 1 && Math.abs(seen.y) <= 1 && Math.abs(seen.z) < 1,
    depth: middle.distanceTo(eyeOf(camera)) - radius,
  };
}

const eyeOf = ({ matrixWorld }: Camera) => new Vector3().setFromMatrixPosition(matrixWorld);

function axesOf({ matrixWorld }: Camera): [right: Vector3, up: Vector3] {
  const [right, up] = [new Vector3(), new Vector3()];
  matrixWorld.extractBasis(right, up, new Vector3());
  return [right.normalize(), up.normalize()];
}

const gapOf = ({ corners, r = 0 }: Taken, point: ScreenPoint) => gapTo({ corners }, point) - r;

/**
 * Everything that a game's guests keep clear of now: its buttons, captions, touchable things and signs, and the
 * `others`.
 */
export function takenIn(scene: BaseActivity, ...others: readonly Object3D[]): Taken[] {
  const { stage, touchables } = scene;
  const buttons = scene
    .cornerButtons()
    .map(({ x, y, width, height }): Taken => ({ corners: [{ x, y }], r: Math.max(width, height) / 2 }));
  const standing = (object: Object3D, outline: Outline): Taken => ({
    corners: outline.corners,
    depth: object.getWorldPosition(new Vector3()).distanceTo(stage.camera.position),
  });
  const things = (touchables?.seen() ?? []).map(({ name, outline }) => ({
    ...standing(touchables!.thing(name)!.object, outline),
    reach: reachAround(outline),
  }));
  const more = [...scene.signs, ...others].flatMap(object => {
    const outline = outlineOf(stage, object, new Set());
    return outline ? [standing(object, outline)] : [];
  });
  return [...buttons, captionIn(stage), ...things, ...more];
}

function captionIn({ W, H }: Pick<ActivityStage, 'W' | 'H'>): Taken {
  const { width, low } = H <= FLAT ? FLAT_CAPTION : CAPTION;
  const half = Math.min(width, W - 2 * ASIDE) / 2;
  const [left, right] = [W / 2 - half, W / 2 + half];
  return {
    fleeting: true,
    corners: [
      { x: left, y: 0 },
      { x: right, y: 0 },
      { x: right, y: low },
      { x: left, y: low },
    ],
  };
}
