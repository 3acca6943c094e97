// The things of a game that a child can touch: which one a finger means, where they are seen, and how they answer.

import { type Object3D, Vector3 } from 'three';
import type { HelpTarget } from '../../core/gameHelp';
import type { ScreenPoint } from '../../core/screenPoint';
import type { BaseActivity } from '../BaseActivity';
import type { ObjectPose } from '../kits/carry';
import type { Answer } from './answer';
import { showCursor } from './cursor';
import type { HelpJiggle } from './HelpJiggle';
import { type Meanable, meantAt, touchedAt } from './meant';
import type { Press } from './OnePress';
import { outlineOf } from './outline';
import { type Flight, ShownPoses } from './ShownPoses';

export interface Thing<Means> extends Meanable {
  /** The help and the tests find it by this. It stays the same when the game builds the thing anew. */
  name: string;
  /** What the thing stands for in the rules. */
  means: Means;
  /** Whether a tap, or a gesture of its own, does something now. */
  works?(): boolean;
  /** Whether the finger can carry it now. A tap chooses such a thing, unless it `works` by itself. */
  loose?(): boolean;
  /** A tool: acts wherever it is held, and stays chosen after each use. */
  tool?: boolean;
  /** Only a clean tap presses it; a slide or a resting thumb does not. */
  button?: boolean;
  /**
   * It can be used again and again without harm, such as a bell or a sheet of paper: every pat uses it. A button of this
   * kind, such as "undo", hears one pat from time to time.
   */
  toy?: boolean;
  /** It turns the way it is carried, as a bee does. */
  flies?: boolean;
  /** It arrives as soon as it touches its place, wherever the finger lifts then: a kite or a glider flies through its rings. */
  arrives?: boolean;
  /** Neither a touch nor the help squashes it, such as the paper under a brush. */
  stiff?: boolean;
  /** How it would answer if that were brought here now. */
  takes?(brought: Means): Answer;
  /**
   * What else the words for its move name: "Launch the boat" is said, and a child taps the boat in place of the button. That
   * is a tap on this thing, as long as it leads on. What belongs to a place can be brought there, too.
   */
  also?: readonly Object3D[];
  /** Where in the world a thing lies once it was brought here, if that is beside the place. */
  seat?(brought: Means): Vector3 | undefined;
}

export class Touchables<Means, Own extends Thing<Means> = Thing<Means>> {
  protected readonly poses: ShownPoses;
  /** How many things are measured; undefined once all are. */
  private measured?: number = 0;

  /** `list` gives all that can be pressed or brought somewhere, as the game stands now. */
  constructor(
    protected readonly scene: BaseActivity,
    private readonly list: () => readonly Own[],
  ) {
    const { playTime, stage } = scene;
    scene.touchables = this;
    this.poses = new ShownPoses(
      stage,
      name => this.thing(name),
      () => playTime.now,
      () => this.carriedPose(),
    );
    stage.animate(() => playTime.paused || this.poses.arrive());
    stage.animate(() => this.measureNext());
    scene.onCleanup(() => this.poses.arriveAll());
    showCursor(scene, point => {
      const thing = this.listens && this.find(point);
      return thing ? this.canUse(thing) : false;
    });
  }

  /** Measures one thing in each frame. Large models take a while, and the first press shouldn't wait for them. */
  private measureNext(): void {
    if (this.measured === undefined) return;
    const thing = this.things[this.measured++];
    if (thing) for (const middle of this.seen([thing])) meantAt(this.scene.stage, [middle], [thing]);
    else this.measured = undefined;
  }

  get things(): readonly Own[] {
    return this.list();
  }

  thing(name: string | undefined): Own | undefined {
    return name ? this.things.find(thing => thing.name === name) : undefined;
  }

  /** What the finger holds or a tap has chosen, followed by the places where it can go. */
  get inHand(): readonly Own[] {
    return [];
  }

  protected carriedPose(): { name: string; pose: ObjectPose } | undefined {
    return undefined;
  }

  /** Whether anything is flying. */
  get flying(): boolean {
    return this.poses.flying;
  }

  flies(name: string): boolean {
    return this.poses.flies(name);
  }

  /** Whether something is flying whose move is made only on arrival. */
  get delivering(): boolean {
    return this.poses.delivering;
  }

  /** Shows a thing flying. What the finger lets go flies without this. */
  fly(name: string, flight: Flight): void {
    this.poses.fly(name, flight);
  }

  /** Ends a thing's flight at once, as if it had arrived. */
  land(name: string): void {
    this.poses.land(name);
  }

  /** Squashes a thing, as a touch does. */
  touch(name: string): void {
    this.poses.touch(name);
  }

  /** Makes things wriggle for the help. */
  get helpJiggle(): HelpJiggle {
    return this.poses.helpJiggle;
  }

  /** What the child can use now, and where it is seen. Small things come first, since they may lie on larger ones. */
  targets(): HelpTarget[] {
    const things = this.things;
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

  /** Where these things are seen, in layout pixels. */
  seen(things = this.things) {
    const { stage } = this.scene;
    stage.root.updateWorldMatrix(true, true);
    const objects = new Set(this.things.map(({ object }) => object));
    return things.flatMap(({ name, object, room }) => {
      const outline = stage.project(object).visible && outlineOf(stage, object, objects, room);
      return outline
        ? [{ name, ...outline.middle, width: outline.width, height: outline.height, outline }]
        : [];
    });
  }

  /** For tests and inspection. "interactive": a press on it may begin now, even if it would do nothing yet. */
  state() {
    const seen = new Map(this.seen().map(place => [place.name, place]));
    return this.things.map(({ name, object }) => {
      const { x = 0, y = 0, width = 0, height = 0 } = seen.get(name) ?? {};
      const visible = seen.has(name);
      const world = object.getWorldPosition(new Vector3()).toArray();
      return { name, x, y, width, height, visible, interactive: visible && this.listens, world };
    });
  }

  /** Whether a press may begin now. */
  protected get listens(): boolean {
    return !this.scene.playTime.paused;
  }

  /** The press that plays, in games where only one finger can. */
  get current(): Press | null {
    return null;
  }

  /**
   * The thing that a finger means in games where several fingers play: the one that it touches, or else the nearest.
   */
  at(point: ScreenPoint): Own | undefined {
    return touchedAt(this.scene.stage, point, this.things) ?? this.meant(point);
  }

  /** The thing that a press there would be for. */
  protected find(point: ScreenPoint): Own | undefined {
    return this.at(point);
  }

  protected canUse(thing: Own): boolean {
    return works(thing) || isLoose(thing);
  }

  /** All that a finger can mean. */
  protected get meanable(): readonly Own[] {
    return this.things;
  }

  /** The thing that a finger means in games where only one plays. It may also mean these `places`. */
  protected meant(point: ScreenPoint, places: readonly (Meanable & { place: Own })[] = []): Own | undefined {
    const known = new Set(places.map(({ place }) => place.name));
    const others = this.meanable.flatMap(thing => {
      const isIdle = !works(thing) && !isLoose(thing);
      return isIdle && known.has(thing.name) ? [] : [{ ...thing, last: thing.last || isIdle, place: thing }];
    });
    return meantAt(this.scene.stage, [point], [...places, ...others])?.place;
  }
}

export const works = <Means>(thing: Thing<Means>) => thing.works?.() ?? false;
export const isLoose = <Means>(thing: Thing<Means>) => thing.loose?.() ?? false;
