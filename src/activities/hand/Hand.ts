// The child's hand in every game. It takes a thing and brings it to a place that accepts it, by a drag or by two taps.
// What it lets go flies to its place, or home. What a move does is up to the game. Turning a wheel, pulling a lever and
// holding something down are gestures.

import type { Input } from 'phaser';
import { Object3D, Vector3 } from 'three';
import { apart, type ScreenPoint } from '../../core/screenPoint';
import { playNotYetTone } from '../../core/sound';
import type { BaseActivity } from '../BaseActivity';
import { visitorTapAllowed } from '../guests/Visits';
import { beginCarry, type CarryGrip, carryPoseAt, type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import type { Answer } from './answer';
import { headingAlong } from './flightPose';
import { type Meanable, meantAt, touchedAt } from './meant';
import { OnePress, type Press, type PressKind } from './OnePress';
import { outlineOf } from './outline';
import { isAlike } from './ShownPoses';
import { isLoose, type Thing, Touchables, works } from './Touchables';

export type { Thing };

/** What a finger can do to a thing besides tapping it or carrying it, such as turning a wheel. */
export interface Gesture {
  /** Returning false ends the gesture, as if the finger had lifted. */
  move?(to: ScreenPoint): unknown;
  /** Called every frame while the gesture lasts. */
  go?(): void;
  lift(press: Press): void;
  /** Called instead of `lift` if the gesture is broken off: by a pause, or because it `gaveWay` to another finger. */
  lose?(gaveWay: boolean): void;
  /** The gesture goes on while the finger stands still, such as holding something down. */
  holds?: boolean;
  /** Returns false while the finger's movement has no effect. Another finger may play then. */
  plays?(): boolean;
  /** Whether it goes on if the tablet loses the finger here for a moment. Without this, the finger begins anew. */
  goesOn?(): boolean;
}

/** For things that act as soon as they are pressed; lifting the finger does nothing more. */
export const AT_ONCE: Gesture = { lift() {} };

/** What the hand asks a game, and tells it. `Own` is the game's own type of thing. */
export interface HandGame<Means, Own extends Thing<Means> = Thing<Means>> {
  /** All that can be pressed or brought somewhere, as the game stands now. */
  things(): readonly Own[];
  /** Whether the game has time for a press. Without this it always has, except in a pause. */
  ready?(): boolean;
  /** A press begins on a thing that can be used now. */
  pressed?(thing: Own): void;
  gesture?(thing: Own, press: Press): Gesture | undefined;
  tapped(thing: Own): void;
  /**
   * Whether one tap more would bring the round on. `again`: the tap before was for the same thing, or the child has seen
   * what it did. Without this only the tap that the help shows next does.
   */
  leadsOn?(thing: Own, again: boolean): boolean;
  /**
   * A thing was brought to a place that answers it (`takes`). `from` is where the finger let it go. After two taps
   * there is no `from`: the thing comes from its place.
   */
  brought?(thing: Own, place: Own, from?: ObjectPose): void;
  /** A tap has chosen this thing, or nothing is chosen any more. */
  chose?(thing?: Own): void;
  /** A press or a drop has had no effect. */
  refused?(thing: Own): void;
}

/**
 * A thing that was carried no farther than this counts as tapped, unless it was dropped on a place that takes it. In
 * layout pixels.
 */
const LEAST_CARRY = 28;
/** How far from its last work a thing is still at it, in layout pixels. */
const AT_WORK = 80;
/** How far the finger must move until a carried thing turns with it, in layout pixels. */
const LEAST_TURN = 2;
/** How a thing flies home. Times are in ms. */
const HOMEWARD = { ms: 260, hop: 0 };
/** How a thing flies home after a mistake: it hops, so that the child notices. */
const MISTAKEN = { ms: 420, hop: 0.5 };
/** How a thing flies to its place after two taps. */
const SENT = { ms: 420, hop: 0.5 };
/** A thing that is nearer than this to where it was counts as not moved, in world units. */
const STILL = 0.2;

interface Grip extends CarryGrip {
  /** From the finger to the middle of the thing, as it is seen. */
  middle: ScreenPoint;
  /** Where the finger was when the thing last turned. */
  turned: ScreenPoint;
  /** The same press has set the thing free, which was right, wherever the finger lets it go. */
  freed?: true;
  /** Where the finger was when the thing last did its work on the way. */
  worked?: ScreenPoint;
}

export class Hand<Means, Own extends Thing<Means> = Thing<Means>> extends Touchables<Means, Own> {
  private readonly press: OnePress;
  /** How the carried thing is held. */
  private grip?: Grip;
  private gesture?: Gesture;
  private chosenName?: string;
  /** Set only while the move of a dropped thing is being made: the thing, and where the finger let it go. */
  private dropped?: { name: string; from: ObjectPose };

  constructor(
    scene: BaseActivity,
    private readonly game: HandGame<Means, Own>,
    slop?: number,
  ) {
    super(scene, () => game.things());
    this.press = new OnePress(scene, {
      slop,
      catchUp: () => this.catchUp(),
      find: point => this.find(point)?.name,
      down: press => this.take(press),
      move: press => {
        this.turnCarried(press.last);
        return !this.hasArrived(press) && this.gesture?.move?.(press.last);
      },
      carries: press => this.carries(press),
      isNext: name => this.scene.helpMove?.()?.from === name,
      up: press => this.release(press),
      cancel: (press, gaveWay) => this.lose(press, gaveWay),
      kindOf: () => this.kind,
      isLoose: name => this.thing(name)?.loose?.() ?? false,
      isButton: name => this.thing(name)?.button ?? false,
      hurry: () => this.hurry(),
      listens: () => this.listens,
      findAnyway: point => this.meant(point)?.name,
      patCounts: (name, again) => this.patCounts(this.thing(name)!, again),
    });
    // After `OnePress`, which has taken the press by now if it is for a thing.
    scene.input.on('pointerdown', (pointer: Input.Pointer) => {
      const at = scene.scenePoint(pointer);
      this.showTouch(at);
      if (visitorTapAllowed(scene)) scene.pressBeside(at);
    });
    scene.stage.animate(() => {
      if (scene.playTime.paused) return;
      this.press.passOn();
      this.gesture?.go?.();
    });
    scene.playTime.onPause(() => this.cancel());
  }

  /** The thing that the finger has pressed. */
  get held(): Own | undefined {
    return this.press.current ? this.thing(this.press.current.target) : undefined;
  }

  /** The press, unless it only rests on something that needs a tap, as a thumb does on a button: the game goes on. */
  override get current(): Press | null {
    return this.kind === 'tap' && this.press.rests ? null : this.press.current;
  }

  /** Whether a finger plays. The help waits for that, but not for a thumb that only rests, whatever lies under it. */
  get plays(): boolean {
    return this.press.current !== null && !this.press.rests;
  }

  protected override get listens(): boolean {
    return super.listens && !this.delivering && (this.game.ready?.() ?? true);
  }

  /** Whether a finger is patting where pats do nothing. */
  get ignoresPat(): boolean {
    return this.press.ignoresPat;
  }

  get carrying(): boolean {
    return this.grip !== undefined;
  }

  /** The place that would take what is carried, if it were let go now. */
  get over(): Own | undefined {
    const { held, grip } = this;
    const place = held && grip && this.placeAt(held, this.press.current!.last, grip);
    return place && answerTo(place, held) !== 'early' ? place : undefined;
  }

  /** The place that the finger touches with what it carries. */
  get touched(): Own | undefined {
    const { held, grip } = this;
    return held && grip && this.placeAt(held, this.press.current!.last, grip, true);
  }

  private hasArrived({ travel }: Press): boolean {
    const { held } = this;
    if (!held?.arrives || travel < LEAST_CARRY) return false;
    const { touched } = this;
    return touched !== undefined && answerTo(touched, held) === 'right';
  }

  /** The thing that a tap has chosen. The next tap tells where it goes. */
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

  /**
   * Whether the finger has just dropped this thing and its move is being made. The hand itself then shows it on its
   * way.
   */
  brings(name: string): boolean {
    return this.dropPose(name) !== undefined;
  }

  /** Where the finger has just dropped this thing, while its move is being made. */
  dropPose(name: string): ObjectPose | undefined {
    return this.dropped?.name === name ? this.dropped.from : undefined;
  }

  /** Lets the finger carry the thing that its gesture has set free. */
  takeAlong(): void {
    const { held } = this;
    if (!this.press.current || !held || !isLoose(held)) return;
    this.gesture = undefined;
    // Held where the press began: however hard it was pulled, it hangs under the finger from there.
    this.grip = { ...this.gripOf(held, this.press.current.start), freed: true };
  }

  /** What the finger carries has done its work: a tool may be let go anywhere now, other things where that is no mistake. */
  worked(): void {
    if (this.grip) this.grip.worked = this.press.current?.last;
  }

  /** Breaks off the press, and forgets what was chosen. */
  cancel(): void {
    this.press.cancel();
    this.choose();
  }

  // What a finger means

  /**
   * First what else the words name, since an idle thing may be among that. A button's other names count only while the help
   * shows the button. After a tap on a loose thing, all wait for its place.
   */
  protected override get meanable(): readonly Own[] {
    const { chosen, things } = this;
    if (chosen && !chosen.tool) return things;
    const isNext = (thing: Own) => this.isNextTap(thing) || (!thing.button && this.leadsOn(thing, true));
    const next = things.filter(thing => thing.also && works(thing) && isNext(thing));
    return [...namesakes(next), ...things];
  }

  override thing(name: string | undefined): Own | undefined {
    return name?.includes(ALSO)
      ? namesakes(this.things).find(thing => thing.name === name)
      : super.thing(name);
  }

  /** Also a small thing that lies on the one that the finger touches. */
  override at(point: ScreenPoint): Own | undefined {
    return this.meant(point);
  }

  protected override find(point: ScreenPoint): Own | undefined {
    if (!this.listens) return;
    const { chosen } = this;
    return this.meant(point, chosen ? this.placesFor(chosen) : []);
  }

  /**
   * The place that is meant by the finger, or by the middle of what it carries. Near the last work of anything but a tool the
   * next place must be touched, since it may lie within reach all the time.
   */
  private placeAt(
    thing: Own,
    finger: ScreenPoint,
    { middle, worked }: Grip,
    touched = !thing.tool && worked !== undefined && apart(worked, finger) < AT_WORK,
  ): Own | undefined {
    const seen = { x: finger.x + middle.x, y: finger.y + middle.y };
    const places = this.placesFor(thing);
    const near = touched ? places.map(place => ({ ...place, last: true })) : places;
    return meantAt(this.scene.stage, [finger, seen], near)?.place;
  }

  /**
   * The places that answer this thing, each with the spot where the thing would lie. A place that isn't right must be
   * directly under the finger.
   */
  private placesFor(thing: Own): (Meanable & { place: Own })[] {
    return this.things.flatMap(place => {
      const answer = answerTo(place, thing);
      if (!answer) return [];
      const { object, room, also = [] } = place;
      if (answer !== 'right') return [{ object, room, place, wrong: true }];
      const seat = place.seat?.(thing.means);
      const others = seat ? [...also, pointAt(seat)] : also;
      return [{ object, room, place }, ...others.map(object => ({ object, place }))];
    });
  }

  // The press

  private take(press: Press): boolean {
    const thing = this.thing(press.target)!;
    const { game } = this;
    const brings = this.takesChosen(thing);
    this.touch(thing.name);
    if (!this.canUse(thing)) {
      this.refuse(thing);
      return false;
    }
    game.pressed?.(thing);
    // A loose thing may also take the chosen one: a tap brings it the chosen thing, a drag carries it away.
    if (isLoose(thing)) {
      this.poses.catch(thing.name);
      this.grip = this.gripOf(thing, press.start);
    } else if (!brings && !thing.named) this.gesture = game.gesture?.(thing, press);
    return true;
  }

  protected override canUse(thing: Own): boolean {
    return super.canUse(thing) || this.takesChosen(thing);
  }

  /** If a place would answer "early" but can be used by itself, the tap uses it instead. */
  private takesChosen(place: Own): boolean {
    const answer = this.chosen && answerTo(place, this.chosen);
    return answer === 'early' ? !works(place) && !isLoose(place) : answer !== undefined;
  }

  /**
   * Whether a pat on this thing is one tap more: it leads on, or only plays. So patting never turns a thing past its goal
   * or skips a move, and takes one back only where the child has pressed "undo".
   */
  private patCounts(thing: Own, again: boolean): boolean {
    // A second finger may help to carry a thing.
    if (this.kind === 'drag' && this.held?.name === thing.name) return true;
    if (!works(thing) && !this.takesChosen(thing)) return false;
    if (thing.button) return thing.toy === true;
    // Who pats on a boat while painting it doesn't launch it unseen.
    if (thing.named && !again) return false;
    return thing.toy || this.leadsOn(thing, again);
  }

  private leadsOn(thing: Own, again: boolean): boolean {
    return this.game.leadsOn?.(thing, again) ?? this.isNextTap(thing);
  }

  private isNextTap({ name }: Own): boolean {
    const next = this.scene.helpMove?.();
    return next?.from === name && !next.to && next.gesture !== 'scrub';
  }

  /**
   * What has kept the game busy may be over by now, though a slow tablet has not drawn that yet. Returns whether the press
   * may play: with one that brings the reward, the child has meant nothing that comes after it.
   */
  private catchUp(): boolean {
    const { completed, pats, playTime, stage } = this.scene;
    // A pat cuts nothing short, unless the finger then moves.
    if (pats.follows) return true;
    this.hurry();
    if (!this.listens && !playTime.paused) stage.update();
    return this.scene.completed === completed;
  }

  /**
   * A child who already presses again need not wait for the last thing: that arrives at once, so that the game has time for
   * this press. What is pressed may be there only then, such as the button that comes next.
   */
  private hurry(): void {
    if (!this.scene.playTime.paused) this.poses.deliver();
  }

  /**
   * Squashes the thing under a press that can do nothing, since the game is busy or the child is patting: it shows that
   * the press was felt.
   */
  private showTouch(point: ScreenPoint): void {
    if (this.scene.playTime.paused || (this.listens && !this.ignoresPat)) return;
    const thing = touchedAt(this.scene.stage, point, this.things);
    if (thing) this.touch(thing.name);
  }

  private gripOf({ object }: Own, { x, y }: ScreenPoint): Grip {
    const { stage } = this.scene;
    // The thing may have been built just now.
    object.updateWorldMatrix(true, true);
    const seen = outlineOf(stage, object, new Set())?.middle ?? { x, y };
    return {
      ...beginCarry(stage, object, x, y),
      middle: { x: seen.x - x, y: seen.y - y },
      turned: { x, y },
    };
  }

  private turnCarried(to: ScreenPoint): void {
    const { grip } = this;
    if (!grip || !this.held?.flies) return;
    const way = new Vector3(to.x - grip.turned.x, grip.turned.y - to.y, 0);
    if (way.length() < LEAST_TURN) return;
    grip.relativeQuaternion = headingAlong(new Vector3(), way);
    grip.turned = to;
  }

  protected override carriedPose(): { name: string; pose: ObjectPose } | undefined {
    const { press, grip, scene } = this;
    if (!press.current || !grip) return;
    const { target, last } = press.current;
    return { name: target, pose: carryPoseAt(scene.stage, last.x, last.y, grip) };
  }

  /** Whether something is carried, and whether that would be right where it is. A tap that slides carries nothing. */
  private carries({ travel }: Press): 'on its way' | 'home' | undefined {
    const { gesture, grip, held, over } = this;
    if (!grip || !held) return gesture?.goesOn?.() ? 'on its way' : undefined;
    if (over && answerTo(over, held) === 'right') return 'home';
    return works(held) && travel < LEAST_CARRY ? undefined : 'on its way';
  }

  private release(press: Press): void {
    const { gesture, grip, scene } = this;
    this.gesture = this.grip = undefined;
    const thing = this.thing(press.target);
    if (gesture) return gesture.lift(press);
    if (!thing) return;
    if (!grip || !press.moved) return this.tap(thing, press);
    const from = carryPoseAt(scene.stage, press.last.x, press.last.y, grip);
    const place = this.placeAt(thing, press.last, grip);
    const answer = place && answerTo(place, thing);
    const isRight = answer === 'right';
    const isDone = grip.worked && !isRight && (thing.tool || answer !== 'wrong');
    if (isDone) return this.poses.fly(thing.name, { from, ...HOMEWARD });
    if (!isRight && press.travel < LEAST_CARRY) return this.tap(thing, press);
    if (!thing.tool) this.choose();
    if (place) this.bring(thing, place, from);
    else {
      if (!grip.freed) this.refuse(thing);
      this.poses.fly(thing.name, { from, ...HOMEWARD });
    }
  }

  private bring(thing: Own, place: Own, from?: ObjectPose): void {
    const { name, object } = thing;
    const wrong = place.takes!(thing.means) === 'wrong';
    const home = worldPoseSnapshot(object);
    this.dropped = from && { name, from };
    this.game.brought?.(thing, place, from);
    this.dropped = undefined;
    const there = this.thing(name)?.object;
    // By now another thing may have this name.
    if (!there || !isAlike(there, object) || this.poses.flies(name)) return;
    if (from) this.poses.fly(name, { from, ...(wrong ? MISTAKEN : HOMEWARD) });
    else if (there === object && worldPoseSnapshot(there).position.distanceTo(home.position) > STILL)
      this.poses.fly(name, { from: home, ...SENT });
  }

  private tap(thing: Own, press: Press): void {
    const { chosen } = this;
    if (chosen && this.takesChosen(thing)) {
      if (!chosen.tool) this.choose();
      return this.bring(chosen, thing);
    }
    if (press.moved && !this.stillMeans(thing, press)) {
      this.scene.pats.forgetTap(press.id);
      return this.refuse(thing);
    }
    if (works(thing)) {
      if (!chosen?.tool) this.choose();
      this.game.tapped(thing);
    } else if (thing.tool) this.choose(thing);
    else if (chosen?.name === thing.name) this.choose();
    else if (this.hasPlace(thing.name)) this.choose(thing);
    else this.refuse(thing);
  }

  /** Whether a finger that has slid along still means to tap the thing on which it began. */
  private stillMeans(thing: Own, { goesRound, start, last }: Press): boolean {
    const { name, button, named } = thing;
    const hasStayed = () => this.find(last)?.name === name;
    // Who drags a piece off a work doesn't mean the work.
    if (named) return button || !this.takesPieceAt(start) || hasStayed();
    if (!button) return true;
    // Who turns the arrow for a new round like a wheel would lose the work.
    return hasStayed() && (!goesRound || this.isNextTap(thing));
  }

  /** Whether something loose would be right there, such as another tile. */
  private takesPieceAt(point: ScreenPoint): boolean {
    const places = this.things.filter(isLoose).flatMap(thing => this.placesFor(thing));
    const rightOnes = places.filter(({ wrong }) => !wrong);
    return meantAt(this.scene.stage, [point], rightOnes) !== undefined;
  }

  /** Whether a thing can be brought somewhere now. */
  hasPlace(name: string): boolean {
    const thing = this.thing(name)!;
    return this.things.some(place => {
      const answer = answerTo(place, thing);
      return answer === 'right' || answer === 'wrong';
    });
  }

  private refuse(thing: Own): void {
    if (this.game.refused) this.game.refused(thing);
    else playNotYetTone();
  }

  private lose({ target, moved, last }: Press, gaveWay: boolean): void {
    const { gesture, grip, scene } = this;
    this.gesture = this.grip = undefined;
    // In a pause nothing flies: then the thing is home at once.
    if (grip && moved && !scene.playTime.paused)
      this.poses.fly(target, { from: carryPoseAt(scene.stage, last.x, last.y, grip), ...HOMEWARD });
    // A finger that gave way was only resting: what a tap has chosen stays chosen.
    if (!gaveWay) this.choose();
    gesture?.lose?.(gaveWay);
  }

  private get kind(): PressKind {
    const { gesture, grip } = this;
    if (gesture === AT_ONCE || gesture?.plays?.() === false) return 'done';
    if (gesture?.holds) return 'hold';
    return gesture || grip ? 'drag' : 'tap';
  }
}

const answerTo = <Means>(place: Thing<Means>, thing: Thing<Means>): Answer =>
  place.name === thing.name ? undefined : place.takes?.(thing.means);

const ALSO = '-also-';

/** What else the words name: things that can only be tapped, and do the same. */
const namesakes = <Own extends Thing<unknown>>(things: readonly Own[]): Own[] =>
  things.flatMap(thing =>
    (thing.also ?? []).map((object, i) => ({
      ...thing,
      object,
      name: `${thing.name}${ALSO}${i}`,
      named: true,
    })),
  );

function pointAt(position: Vector3): Object3D {
  const point = new Object3D();
  point.position.copy(position);
  point.updateMatrixWorld();
  return point;
}
