// The child's hand in every game: it takes a thing, brings it to a place that takes it, by a drop or by two taps, and
// what it lets go is seen on its way there, or home. What a move does is the game's business. Wheels, levers and whatever
// is held down come as gestures of their own.

import { Object3D, type Vector3 } from 'three';
import type { HelpTarget } from '../../core/gameHelp';
import { playNotYetTone } from '../../core/sound';
import type { ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import { beginCarry, type CarryGrip, type CarryPose, carryPoseAt } from '../kits/carry';
import { OnePress, type Press } from '../kits/onePress';
import type { Answer } from './answer';
import { type Meanable, meantAt } from './meant';
import { outlineOf } from './outline';
import { type Flight, ShownPoses } from './ShownPoses';

export interface Thing<Means> extends Meanable {
  /** The help and the tests find it by this. It stays the same when the game builds the thing anew. */
  name: string;
  /** What it is to the rules. */
  means: Means;
  /** Whether a tap, or a gesture of its own, does something now. */
  works?(): boolean;
  /** Whether the finger can take it along now. A tap chooses it then, unless it works by itself. */
  loose?(): boolean;
  /** It works where it is held, and comes home without a word. A tap's choice of it holds while it is used. */
  tool?: boolean;
  /** What comes of bringing that here now. */
  takes?(brought: Means): Answer;
  /** Where in the world a thing is seen once it was brought here, if that is beside the place. */
  seat?(brought: Means): Vector3 | undefined;
}

/** What a finger does to a thing that it neither taps nor takes along. */
export interface Gesture {
  /** False ends it here, as if the finger had lifted. */
  move?(to: ScreenPoint): unknown;
  /** Every frame in which it lasts. */
  go?(): void;
  lift(press: Press<string>): void;
  /** The finger was taken away. */
  lose?(): void;
  /** It plays although the finger stands still. */
  holds?: boolean;
}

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
  brought?(thing: Own, place: Own, from?: CarryPose): void;
  /** Chosen by a tap, or no longer. */
  chose?(thing?: Own): void;
  /** A press or a drop that nothing comes of. */
  refused?(thing: Own): void;
}

/** In layout pixels: a thing that was carried no farther was tapped, unless a place takes it there. */
const NO_WAY = 28;
/** In layout pixels: a wrong answer lies so much farther away than a right one. */
const DOUBT = 12;
/** Times are in ms. */
const HOMEWARD = { ms: 260, hop: 0 };
/** After a mistake a thing hops home, so that it is seen. */
const MISTAKEN = { ms: 420, hop: 0.5 };

interface Grip extends CarryGrip {
  /** Where the thing is seen, from the finger. */
  middle: ScreenPoint;
}

export class Hand<Means, Own extends Thing<Means> = Thing<Means>> {
  private readonly press: OnePress<string>;
  private readonly poses: ShownPoses;
  /** Of what is carried. */
  private grip?: Grip;
  private gesture?: Gesture;
  private chosenName?: string;
  private bringing?: string;

  constructor(
    private readonly scene: BaseActivity,
    private readonly game: HandGame<Means, Own>,
    slop?: number,
  ) {
    const { playTime, stage } = scene;
    this.poses = new ShownPoses(
      stage,
      name => this.thing(name)?.object,
      () => playTime.now,
      () => this.carriedPose(),
    );
    this.press = new OnePress<string>(scene, {
      slop,
      find: point => this.find(point)?.name,
      down: press => this.take(press),
      move: ({ last }) => this.gesture?.move?.(last),
      up: press => this.release(press),
      cancel: () => this.lose(),
      holds: () => this.gesture?.holds ?? false,
    });
    stage.animate(() => {
      if (playTime.paused) return;
      this.gesture?.go?.();
      this.poses.arrive();
    });
    playTime.onPause(() => this.cancel());
    scene.onCleanup(() => this.poses.arriveAll());
  }

  get things(): readonly Own[] {
    return this.game.things();
  }

  thing(name: string | undefined): Own | undefined {
    return this.game.things().find(thing => thing.name === name);
  }

  /** What the finger is on. */
  get held(): Own | undefined {
    return this.press.current ? this.thing(this.press.current.target) : undefined;
  }

  get current(): Press<string> | null {
    return this.press.current;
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

  choose(thing?: Own): void {
    const changed = this.chosenName !== thing?.name;
    this.chosenName = thing?.name;
    if (changed) this.game.chose?.(thing);
  }

  /** Something that was let go is still on its way. */
  get flying(): boolean {
    return this.poses.flying;
  }

  flies(name: string): boolean {
    return this.poses.flies(name);
  }

  /** A thing that the finger has brought, while its move is made: it is shown on its way by itself. */
  brings(name: string): boolean {
    return this.bringing === name;
  }

  /** Something is on its way to its place, and counts when it is there. */
  get delivering(): boolean {
    return this.poses.delivering;
  }

  /** Shows a thing on its way; by itself the hand does so for what it lets go. */
  fly(name: string, flight: Flight): void {
    this.poses.fly(name, flight);
  }

  /** The squash with which a thing answers. */
  touch(name: string): void {
    this.poses.touch(name);
  }

  /** The help shows these, and the next one the most. */
  wriggle(shown: readonly string[], next: readonly string[] = []): void {
    this.poses.wriggle(shown, next);
  }

  /** The finger is taken away, and nothing is chosen. */
  cancel(): void {
    this.press.cancel();
    this.choose();
  }

  /** What the child can use now, and where it is seen. The small ones, which lie on others, come first. */
  targets(): HelpTarget[] {
    const things = this.game.things();
    const loose = things.filter(isLoose);
    const usable = things.filter(
      thing => works(thing) || isLoose(thing) || loose.some(({ means }) => thing.takes?.(means)),
    );
    const targets = this.seen(usable).map(({ name, x, y, width, height }) => ({
      name,
      x,
      y,
      w: width,
      h: height,
    }));
    return targets.sort((a, b) => a.w * a.h - b.w * b.h);
  }

  /** Where things are seen, in layout pixels: for whoever keeps clear of them. */
  seen(things = this.game.things()) {
    const { stage } = this.scene;
    stage.root.updateWorldMatrix(true, true);
    const objects = new Set(this.game.things().map(({ object }) => object));
    return things.flatMap(({ name, object, room }) => {
      const outline = stage.project(object).visible && outlineOf(stage, object, objects, room);
      return outline ? [{ name, ...outline.middle, width: outline.width, height: outline.height }] : [];
    });
  }

  /** For outside inspection. */
  state() {
    const usable = new Set(this.targets().map(({ name }) => name));
    const seen = new Map(this.seen().map(place => [place.name, place]));
    return this.things.map(({ name }) => {
      const { x = 0, y = 0, width = 0, height = 0 } = seen.get(name) ?? {};
      return { name, x, y, width, height, visible: seen.has(name), interactive: usable.has(name) };
    });
  }

  // What a finger means

  /** A thing that does something, or a place for what was chosen; else what lies under the finger, to answer at least. */
  private find(point: ScreenPoint): Own | undefined {
    if (!this.game.ready() || this.delivering) return;
    const { chosen, scene } = this;
    const places = chosen ? this.placesFor(chosen) : [];
    const things = this.game.things().map(thing => ({ ...thing, place: thing }));
    const usable = things.filter(({ place }) => works(place) || isLoose(place));
    const meant =
      meantAt(scene.stage, [point], [...places, ...usable]) ??
      meantAt(
        scene.stage,
        [point],
        things.map(thing => ({ ...thing, strict: true })),
      );
    return meant?.place;
  }

  /** Where the finger is, or the middle of what it carries: either will do. */
  private placeAt(thing: Own, finger: ScreenPoint, { middle }: Grip): Own | undefined {
    const seen = { x: finger.x + middle.x, y: finger.y + middle.y };
    return meantAt(this.scene.stage, [finger, seen], this.placesFor(thing))?.place;
  }

  /** Places that answer, and where the thing will be seen there. One that is not right must lie under the finger. */
  private placesFor(thing: Own): (Meanable & { place: Own })[] {
    return this.game.things().flatMap(place => {
      const answer = answerTo(place, thing);
      if (!answer) return [];
      const { object, room } = place;
      if (answer !== 'right') return [{ object, room, place, strict: true, doubt: DOUBT }];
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
    if (!brings && !works(thing) && !isLoose(thing)) {
      this.refuse(thing);
      return false;
    }
    game.pressed?.(thing);
    // A tap brings it what was chosen, a drag takes it along.
    if (isLoose(thing)) this.grip = this.gripOf(thing, press.start);
    else if (!brings) this.gesture = game.gesture?.(thing, press);
    return true;
  }

  /** What would answer "early" does rather what it is for itself. */
  private takesChosen(place: Own): boolean {
    const answer = this.chosen && answerTo(place, this.chosen);
    return answer === 'early' ? !works(place) && !isLoose(place) : answer !== undefined;
  }

  private gripOf({ object }: Own, { x, y }: ScreenPoint): Grip {
    const { stage } = this.scene;
    const seen = outlineOf(stage, object, new Set())?.middle ?? { x, y };
    return { ...beginCarry(stage, object, x, y), middle: { x: seen.x - x, y: seen.y - y } };
  }

  private carriedPose(): { name: string; pose: CarryPose } | undefined {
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

  private bring(thing: Own, place: Own, from?: CarryPose): void {
    const wrong = place.takes!(thing.means) === 'wrong';
    this.bringing = from && thing.name;
    this.game.brought?.(thing, place, from);
    this.bringing = undefined;
    if (from && !this.poses.flies(thing.name))
      this.poses.fly(thing.name, { from, ...(wrong ? MISTAKEN : HOMEWARD) });
  }

  private tap(thing: Own, { moved, last }: Press<string>): void {
    const { chosen } = this;
    if (chosen && this.takesChosen(thing)) {
      if (!chosen.tool) this.choose();
      return this.bring(chosen, thing);
    }
    if (moved && !isLoose(thing) && this.find(last)?.name !== thing.name) return this.refuse(thing);
    if (works(thing)) {
      if (!chosen?.tool) this.choose();
      this.game.tapped(thing);
    } else this.choose(chosen?.name === thing.name ? undefined : thing);
  }

  private refuse(thing: Own): void {
    if (this.game.refused) this.game.refused(thing);
    else playNotYetTone();
  }

  private lose(): void {
    const { gesture } = this;
    this.gesture = this.grip = undefined;
    this.choose();
    gesture?.lose?.();
  }
}

const works = <Means>(thing: Thing<Means>) => thing.works?.() ?? false;
const isLoose = <Means>(thing: Thing<Means>) => thing.loose?.() ?? false;

const answerTo = <Means>(place: Thing<Means>, thing: Thing<Means>): Answer =>
  place.name === thing.name ? undefined : place.takes?.(thing.means);

function pointAt(position: Vector3): Object3D {
  const point = new Object3D();
  point.position.copy(position);
  point.updateMatrixWorld();
  return point;
}
