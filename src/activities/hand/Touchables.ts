// The things of a game that a child can touch: which one a finger means, where they are seen, and how they answer.

import { Vector3 } from 'three';
import type { HelpTarget } from '../../core/gameHelp';
import type { ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import type { ObjectPose } from '../kits/carry';
import type { Press } from '../kits/onePress';
import type { Answer } from './answer';
import { showCursor } from './cursor';
import type { HelpJiggle } from './HelpJiggle';
import { type Meanable, meantAt, touchedAt } from './meant';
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
  /** A push does not work it, and no thumb that holds the tablet: only a tap does. */
  button?: boolean;
  /** It only sounds or laughs, or takes another dot of paint: a child who pats it works it every time. */
  toy?: boolean;
  /** Heads where it is carried, as a bee does. */
  flies?: boolean;
  /** What comes of bringing that here now. */
  takes?(brought: Means): Answer;
  /** Where in the world a thing is seen once it was brought here, if that is beside the place. */
  seat?(brought: Means): Vector3 | undefined;
}

export class Touchables<Means, Own extends Thing<Means> = Thing<Means>> {
  protected readonly poses: ShownPoses;
  private known?: number = 0;

  /** `list` gives all that can be pressed or brought somewhere, as the game stands now. */
  constructor(
    protected readonly scene: BaseActivity,
    private readonly list: () => readonly Own[],
  ) {
    const { playTime, stage } = scene;
    scene.touchables = this;
    this.poses = new ShownPoses(
      stage,
      name => this.thing(name)?.object,
      () => playTime.now,
      () => this.carriedPose(),
    );
    stage.animate(() => playTime.paused || this.poses.arrive());
    stage.animate(() => this.getToKnow());
    scene.onCleanup(() => this.poses.arriveAll());
    showCursor(scene, point => {
      const thing = this.answers && this.find(point);
      return thing ? this.canUse(thing) : false;
    });
  }

  /** Large models take their time to be measured: one in each frame, so that the first press need not wait for them. */
  private getToKnow(): void {
    if (this.known === undefined) return;
    const thing = this.things[this.known++];
    if (thing) for (const middle of this.seen([thing])) meantAt(this.scene.stage, [middle], [thing]);
    else this.known = undefined;
  }

  get things(): readonly Own[] {
    return this.list();
  }

  thing(name: string | undefined): Own | undefined {
    return name ? this.things.find(thing => thing.name === name) : undefined;
  }

  /** What the finger has, or a tap has chosen, and where it can go. */
  get inHand(): readonly Own[] {
    return [];
  }

  protected carriedPose(): { name: string; pose: ObjectPose } | undefined {
    return undefined;
  }

  /** Something that was let go is still on its way. */
  get flying(): boolean {
    return this.poses.flying;
  }

  flies(name: string): boolean {
    return this.poses.flies(name);
  }

  /** Something is on its way to its place, and counts when it is there. */
  get delivering(): boolean {
    return this.poses.delivering;
  }

  /** Shows a thing on its way; by itself the hand does so for what it lets go. */
  fly(name: string, flight: Flight): void {
    this.poses.fly(name, flight);
  }

  /** What flies is where it belongs, at once. */
  land(name: string): void {
    this.poses.land(name);
  }

  /** The squash with which a thing answers. */
  touch(name: string): void {
    this.poses.touch(name);
  }

  /** What the help shows wriggles. */
  get helpJiggle(): HelpJiggle {
    return this.poses.helpJiggle;
  }

  /** What the child can use now, and where it is seen. The small ones, which lie on others, come first. */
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

  /** Where things are seen, in layout pixels: for whoever keeps clear of them. */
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

  /** For outside inspection. */
  state() {
    const usable = new Set(this.answers ? this.targets().map(({ name }) => name) : []);
    const seen = new Map(this.seen().map(place => [place.name, place]));
    return this.things.map(({ name, object }) => {
      const { x = 0, y = 0, width = 0, height = 0 } = seen.get(name) ?? {};
      const world = object.getWorldPosition(new Vector3()).toArray();
      return { name, x, y, width, height, visible: seen.has(name), interactive: usable.has(name), world };
    });
  }

  /** Whether a press would do anything now. */
  protected get answers(): boolean {
    return !this.scene.playTime.paused;
  }

  /** The press that plays, where only one does. */
  get current(): Press<string> | null {
    return null;
  }

  /** What one of several fingers means: the very thing that it touches, or else the nearest. */
  at(point: ScreenPoint): Own | undefined {
    return touchedAt(this.scene.stage, point, this.things) ?? this.meant(point);
  }

  /** What a press there would be for. */
  protected find(point: ScreenPoint): Own | undefined {
    return this.at(point);
  }

  protected canUse(thing: Own): boolean {
    return works(thing) || isLoose(thing);
  }

  /** What the one finger that plays means. These places can be meant besides. */
  protected meant(point: ScreenPoint, places: readonly (Meanable & { place: Own })[] = []): Own | undefined {
    const known = new Set(places.map(({ place }) => place));
    const others = this.things.flatMap(thing => {
      const isIdle = !works(thing) && !isLoose(thing);
      return isIdle && known.has(thing) ? [] : [{ ...thing, last: thing.last || isIdle, place: thing }];
    });
    return meantAt(this.scene.stage, [point], [...places, ...others])?.place;
  }
}

export const works = <Means>(thing: Thing<Means>) => thing.works?.() ?? false;
export const isLoose = <Means>(thing: Thing<Means>) => thing.loose?.() ?? false;
