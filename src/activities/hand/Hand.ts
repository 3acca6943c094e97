// The child's hand in every game: it takes a thing, brings it to a place that takes it, by a drop or by two taps, and
// what it lets go is seen on its way there, or home. What a move does is the game's business. Wheels, levers and whatever
// is held down come as gestures of their own.

import type { Input } from 'phaser';
import { Object3D, Vector3 } from 'three';
import type { HelpGesture } from '../../core/gameHelp';
import { playNotYetTone } from '../../core/sound';
import type { ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import { beginCarry, type CarryGrip, carryPoseAt, type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import { type Need, OnePress, type Press } from '../kits/onePress';
import type { Answer } from './answer';
import { headingAlong } from './flightPose';
import { type Meanable, meantAt, touchedAt } from './meant';
import { outlineOf } from './outline';
import { isAlike } from './ShownPoses';
import { isLoose, type Thing, Touchables, works } from './Touchables';

export type { Thing };

/** What a finger does to a thing that it neither taps nor takes along. */
export interface Gesture {
  /** False ends it here, as if the finger had lifted. */
  move?(to: ScreenPoint): unknown;
  /** Every frame in which it lasts. */
  go?(): void;
  lift(press: Press<string>): void;
  /** The finger was taken away, or another one came to play. */
  lose?(press: Press<string>): void;
  /** It plays although the finger stands still. */
  holds?: boolean;
  /** False as long as the finger's way means nothing: another one may play then. */
  plays?(): boolean;
}

/** For what a press does at once: nothing is left for the finger that lifts. */
export const AT_ONCE: Gesture = { lift() {} };

/** `Own` is what the game itself knows of its things. */
export interface HandGame<Means, Own extends Thing<Means> = Thing<Means>> {
  /** All that can be pressed or brought somewhere, as the game stands now. */
  things(): readonly Own[];
  /** Whether a press may begin now. */
  ready(): boolean;
  /** A press begins on something that does something now. */
  pressed?(thing: Own): void;
  gesture?(thing: Own, press: Press<string>): Gesture | undefined;
  tapped(thing: Own): void;
  /** A thing was brought to a place that answers. `from` is where it was let go; a tap brings it from its place. */
  brought?(thing: Own, place: Own, from?: ObjectPose): void;
  /** Chosen by a tap, or no longer. */
  chose?(thing?: Own): void;
  /** A press or a drop that nothing comes of. */
  refused?(thing: Own): void;
}

/** In layout pixels: a thing that was carried no farther was tapped, unless a place takes it there. */
const NO_WAY = 28;
/** In layout pixels: a finger that moves less goes nowhere. */
const LEAST_WAY = 2;
/** Times are in ms. */
const HOMEWARD = { ms: 260, hop: 0 };
/** After a mistake a thing hops home, so that it is seen. */
const MISTAKEN = { ms: 420, hop: 0.5 };
/** What a tap has sent to its place. */
const SENT = { ms: 420, hop: 0.5 };
/** In the world: what has come no farther stands where it stood. */
const STILL = 0.2;

/** What the help shows where a tap does it, too. */
const TAPPED: ReadonlySet<HelpGesture | undefined> = new Set([undefined, 'tap', 'turn']);

interface Grip extends CarryGrip {
  /** Where the thing is seen, from the finger. */
  middle: ScreenPoint;
  /** Where the finger was when the thing last turned. */
  turned: ScreenPoint;
}

export class Hand<Means, Own extends Thing<Means> = Thing<Means>> extends Touchables<Means, Own> {
  private readonly press: OnePress<string>;
  /** Of what is carried. */
  private grip?: Grip;
  private gesture?: Gesture;
  private chosenName?: string;
  private bringing?: string;

  constructor(
    scene: BaseActivity,
    private readonly game: HandGame<Means, Own>,
    slop?: number,
  ) {
    super(scene, () => game.things());
    this.press = new OnePress<string>(scene, {
      slop,
      find: point => this.find(point)?.name,
      down: press => this.take(press),
      move: ({ last }) => {
        this.head(last);
        return this.gesture?.move?.(last);
      },
      up: press => this.release(press),
      cancel: press => this.lose(press),
      needs: () => this.need,
      isButton: name => this.thing(name)?.button ?? false,
      listens: () => this.listens,
      goesOn: name => this.goesOn(this.thing(name)!),
    });
    scene.input.on('pointerdown', (pointer: Input.Pointer) => this.giveWay(scene.scenePoint(pointer)));
    scene.stage.animate(() => {
      if (scene.playTime.paused) return;
      this.press.look();
      this.gesture?.go?.();
    });
    scene.playTime.onPause(() => this.cancel());
  }

  /** What the finger is on. */
  get held(): Own | undefined {
    return this.press.current ? this.thing(this.press.current.target) : undefined;
  }

  /** A thumb that rests on a button is none: the game goes on. */
  override get current(): Press<string> | null {
    return this.press.idle ? null : this.press.current;
  }

  protected override get answers(): boolean {
    return super.answers && this.game.ready();
  }

  /** A finger pats on what waits for a tap of its own. */
  get patted(): boolean {
    return this.press.patted;
  }

  get carrying(): boolean {
    return this.grip !== undefined;
  }

  /** The place that would take what is carried, if it were let go now. */
  get over(): Own | undefined {
    const { current } = this.press;
    const { held } = this;
    return current && held && this.grip ? this.placeAt(held, current.last, this.grip) : undefined;
  }

  /** What a tap chose, until the next one says where it goes. */
  get chosen(): Own | undefined {
    const thing = this.thing(this.chosenName);
    return thing?.loose?.() ? thing : undefined;
  }

  override get inHand(): readonly Own[] {
    const thing = this.held ?? this.chosen;
    return thing ? [thing, ...this.things.filter(place => answerTo(place, thing) === 'right')] : [];
  }

  choose(thing?: Own): void {
    const changed = this.chosenName !== thing?.name;
    this.chosenName = thing?.name;
    if (changed) this.game.chose?.(thing);
  }

  /** A thing that the finger has brought, while its move is made: it is shown on its way by itself. */
  brings(name: string): boolean {
    return this.bringing === name;
  }

  /** What a gesture has set free comes along with the finger. */
  takeAlong(): void {
    const { held } = this;
    if (!this.press.current || !held || !isLoose(held)) return;
    this.gesture = undefined;
    // Where it was taken hold of: however hard it was pulled, it hangs there.
    this.grip = this.gripOf(held, this.press.current.start);
  }

  /** The finger is taken away, and nothing is chosen. */
  cancel(): void {
    this.press.cancel();
    this.choose();
  }

  private get listens(): boolean {
    return this.game.ready() && !this.delivering;
  }

  // What a finger means

  protected override find(point: ScreenPoint): Own | undefined {
    if (!this.listens) return;
    const { chosen } = this;
    return this.meant(point, chosen ? this.placesFor(chosen) : []);
  }

  /** Where the finger is, or the middle of what it carries: either will do. */
  private placeAt(thing: Own, finger: ScreenPoint, { middle }: Grip): Own | undefined {
    const seen = { x: finger.x + middle.x, y: finger.y + middle.y };
    return meantAt(this.scene.stage, [finger, seen], this.placesFor(thing))?.place;
  }

  /** Places that answer, and where the thing will be seen there. One that is not right must lie under the finger. */
  private placesFor(thing: Own): (Meanable & { place: Own })[] {
    return this.things.flatMap(place => {
      const answer = answerTo(place, thing);
      if (!answer) return [];
      const { object, room } = place;
      if (answer !== 'right') return [{ object, room, place, wrong: true }];
      const seat = place.seat?.(thing.means);
      return seat
        ? [
            { object, room, place },
            { object: pointAt(seat), place },
          ]
        : [{ object, room, place }];
    });
  }

  // The press

  private take(press: Press<string>): boolean {
    const thing = this.thing(press.target)!;
    const { game } = this;
    const brings = this.takesChosen(thing);
    this.poses.touch(thing.name);
    if (!this.canUse(thing)) {
      this.refuse(thing);
      return false;
    }
    game.pressed?.(thing);
    // A tap brings it what was chosen, a drag takes it along.
    if (isLoose(thing)) this.grip = this.gripOf(thing, press.start);
    else if (!brings) this.gesture = game.gesture?.(thing, press);
    return true;
  }

  protected override canUse(thing: Own): boolean {
    return super.canUse(thing) || this.takesChosen(thing);
  }

  /** What would answer "early" does rather what it is for itself. */
  private takesChosen(place: Own): boolean {
    const answer = this.chosen && answerTo(place, this.chosen);
    return answer === 'early' ? !works(place) && !isLoose(place) : answer !== undefined;
  }

  /**
   * A pat plays with a toy, or makes the next move if a tap does that. So nothing is turned past its goal, taken back or
   * skipped.
   */
  private goesOn(thing: Own): boolean {
    if (thing.toy && !isLoose(thing)) return true;
    const next = thing.button ? null : this.scene.helpMove?.();
    return next?.from === thing.name && !next.to && TAPPED.has(next.gesture);
  }

  /** While the game is busy a press does nothing, and neither do most pats; but what is pressed shows that it was felt. */
  private giveWay(point: ScreenPoint): void {
    if (this.scene.playTime.paused || (this.listens && !this.patted)) return;
    const thing = touchedAt(this.scene.stage, point, this.things);
    if (thing) this.poses.touch(thing.name);
  }

  private gripOf({ object }: Own, { x, y }: ScreenPoint): Grip {
    const { stage } = this.scene;
    // It may have been built just now.
    object.updateWorldMatrix(true, true);
    const seen = outlineOf(stage, object, new Set())?.middle ?? { x, y };
    return {
      ...beginCarry(stage, object, x, y),
      middle: { x: seen.x - x, y: seen.y - y },
      turned: { x, y },
    };
  }

  private head(to: ScreenPoint): void {
    const { grip } = this;
    if (!grip || !this.held?.flies) return;
    const way = new Vector3(to.x - grip.turned.x, grip.turned.y - to.y, 0);
    if (way.length() < LEAST_WAY) return;
    grip.relativeQuaternion = headingAlong(new Vector3(), way);
    grip.turned = to;
  }

  protected override carriedPose(): { name: string; pose: ObjectPose } | undefined {
    const { press, grip, scene } = this;
    if (!press.current || !grip) return;
    const { target, last } = press.current;
    return { name: target, pose: carryPoseAt(scene.stage, last.x, last.y, grip) };
  }

  private release(press: Press<string>): void {
    const { gesture, grip, scene } = this;
    this.gesture = this.grip = undefined;
    const thing = this.thing(press.target);
    if (gesture) return gesture.lift(press);
    if (!thing) return;
    if (!grip || !press.moved) return this.tap(thing, press);
    const from = carryPoseAt(scene.stage, press.last.x, press.last.y, grip);
    const place = this.placeAt(thing, press.last, grip);
    if (!place && press.travel < NO_WAY) return this.tap(thing, press);
    this.choose();
    if (place) this.bring(thing, place, from);
    else {
      if (!thing.tool) this.refuse(thing);
      this.poses.fly(thing.name, { from, ...HOMEWARD });
    }
  }

  private bring(thing: Own, place: Own, from?: ObjectPose): void {
    const { name, object } = thing;
    const wrong = place.takes!(thing.means) === 'wrong';
    const home = worldPoseSnapshot(object);
    this.bringing = from && name;
    this.game.brought?.(thing, place, from);
    this.bringing = undefined;
    const there = this.thing(name)?.object;
    // Another thing may have its name by now.
    if (!there || !isAlike(there, object) || this.poses.flies(name)) return;
    if (from) this.poses.fly(name, { from, ...(wrong ? MISTAKEN : HOMEWARD) });
    else if (there === object && worldPoseSnapshot(there).position.distanceTo(home.position) > STILL)
      this.poses.fly(name, { from: home, ...SENT });
  }

  private tap(thing: Own, { moved, last }: Press<string>): void {
    const { chosen } = this;
    if (chosen && this.takesChosen(thing)) {
      if (!chosen.tool) this.choose();
      return this.bring(chosen, thing);
    }
    if (moved && thing.button && this.find(last)?.name !== thing.name) return this.refuse(thing);
    if (works(thing)) {
      if (!chosen?.tool) this.choose();
      this.game.tapped(thing);
    } else if (chosen?.name === thing.name) this.choose();
    else if (thing.tool || this.hasPlace(thing.name)) this.choose(thing);
    else this.refuse(thing);
  }

  /** Whether a thing can be brought somewhere now. */
  hasPlace(name: string): boolean {
    const thing = this.thing(name)!;
    return this.things.some(place => ['right', 'wrong'].includes(answerTo(place, thing) ?? ''));
  }

  private refuse(thing: Own): void {
    if (this.game.refused) this.game.refused(thing);
    else playNotYetTone();
  }

  private lose(press: Press<string>): void {
    const { gesture } = this;
    this.gesture = this.grip = undefined;
    if (!press.gaveWay) this.choose();
    gesture?.lose?.(press);
  }

  private get need(): Need {
    const { gesture, grip } = this;
    if (gesture === AT_ONCE || gesture?.plays?.() === false) return 'nothing';
    if (gesture?.holds) return 'time';
    return gesture || grip ? 'way' : 'lift';
  }
}

const answerTo = <Means>(place: Thing<Means>, thing: Thing<Means>): Answer =>
  place.name === thing.name ? undefined : place.takes?.(thing.means);

function pointAt(position: Vector3): Object3D {
  const point = new Object3D();
  point.position.copy(position);
  point.updateMatrixWorld();
  return point;
}
