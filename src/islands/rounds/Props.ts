// The things of a round, by their names. At every drawing a game names all that is there: what was there before stays
// and goes to its new place, what looks different is built anew, and what is not named goes. A thing whose name changes
// with its place, such as a biscuit that becomes a part of a house, is known by its identity.

import { Box3, type Euler, Group, Object3D, Vector3 } from 'three';
import { travelProgress } from '../../activities/kits/ActionClock';
import { scaleLively } from '../../activities/kits/bounce';
import { type ObjectPose, worldPoseSnapshot } from '../../activities/kits/carry';
import { groundThings } from '../../activities/kits/contactShadows';
import { settings } from '../../core/settings';
import type { Point } from '../../world/kit/drawn';
import { ease } from '../../world/kit/easing';
import type { ModelCopy } from './ModelCopies';
import type { RoundScene } from './RoundScene';

/** How a thing gets from one place to another. */
export interface Way {
  /** How long it takes, unless the game says otherwise. */
  ms: number;
  /** Poses it on its way; the part goes from 0 to 1. */
  pose(object: Object3D, from: Vector3, to: Vector3, part: number): void;
}

export const STRAIGHT: Way = {
  ms: 450,
  pose(object, from, to, part) {
    object.position.lerpVectors(from, to, ease(part));
  },
};

export interface Prop {
  name: string;
  /** Its first name; it stays the same wherever the thing goes. */
  identity: string;
  /** Posed by the game. */
  object: Object3D;
  /** Hangs in the object, with the model. */
  body: Object3D;
  /** A thing that looks as before need not be built anew. */
  look: string;
  model: Object3D;
  /** Around the model, in its own measure. */
  box: Box3;
  /** The middle of the model. */
  anchor: Object3D;
  /** Where the object rests, in its parent's space. */
  home: Vector3;
  /** While a drawing is made: what the thing was called before, where the game had it, and where it was seen. */
  before?: { name: string; stood: ObjectPose; seen: ObjectPose };
  /** In ms of action time. */
  touchedAt: number;
  /** It may come later than it is drawn. */
  cameAt: number;
}

interface Journey {
  ms?: number;
  /** Where it starts, in its parent's space, if not where it stood. */
  from?: Vector3;
  way?: Way;
  /** Runs when it has arrived, also with calm motion. Every drawing sends the thing again: ask the state first. */
  done?(): void;
}

interface Trip {
  object: Object3D;
  from: Vector3;
  to: Vector3;
  /** How it is turned before it leaves, and will be again; the game may turn it after it was sent. */
  turn?: Euler;
  start: number;
  ms: number;
  way: Way;
  done?(): void;
}

const SAME_PLACE = 0.001;
const NEVER = Number.NEGATIVE_INFINITY;

/** `Own` is what a family of games knows of its things besides. */
export class Props<Own extends object> {
  private props = new Map<string, Prop & Own>();
  /** Those of the last drawing by their identities, while a new one is made. */
  private before: ReadonlyMap<string, Prop & Own> = new Map();
  private trips: Trip[] = [];
  /** What looks different pops up, as if it had just come. */
  protected readonly changesPop: boolean = false;

  constructor(protected readonly scene: RoundScene<Own>) {}

  /** In the order in which they were named. */
  get all(): readonly (Prop & Own)[] {
    return [...this.props.values()];
  }

  get(name: string): (Prop & Own) | undefined {
    return this.props.get(name);
  }

  get moving(): boolean {
    return this.trips.length > 0;
  }

  // Showing

  /** `name` shows everything that is there from now on; with `anew` as if nothing had been there before. */
  draw(name: () => void, anew = false): void {
    const before = this.all;
    this.before = new Map(anew ? [] : this.remember().map(prop => [prop.identity, prop]));
    this.props = new Map();
    this.trips = [];
    name();
    this.drawn();
    this.before = new Map();
    const kept = new Set<Object3D>();
    for (const prop of this.props.values()) {
      prop.before = undefined;
      kept.add(prop.object);
    }
    const gone = new Group();
    for (const { object } of before) if (!kept.has(object)) gone.add(object);
    // Now that the new things hold on to the models that they share with the old ones.
    if (gone.children.length > 0) this.scene.stage.remove(gone);
  }

  /** All is named, and still knows where it was before. */
  protected drawn(): void {}

  private remember(): (Prop & Own)[] {
    const { all, scene } = this;
    if (all.length === 0) return [];
    const poses = () => all.map(({ object }) => worldPoseSnapshot(object));
    const [stood, seen] = [poses(), scene.stage.asDrawn(poses)];
    return all.map((prop, i) => ({ ...prop, before: { name: prop.name, stood: stood[i], seen: seen[i] } }));
  }

  /** At the stage's origin, until it is put somewhere. Each drawing has a record of its own of the thing. */
  show(name: string, look: string, make: () => ModelCopy, own: Own, identity = name): Prop & Own {
    const old = this.before.get(identity);
    const kept = old?.look === look ? old : this.build(look, make());
    this.scene.stage.root.add(kept.object);
    for (const part of [kept.object, kept.body]) {
      part.position.set(0, 0, 0);
      part.rotation.set(0, 0, 0);
    }
    const isNew = old ? this.changesPop && kept !== old : this.before.size > 0;
    const { touchedAt, cameAt } = old ?? { touchedAt: NEVER, cameAt: NEVER };
    return this.keep({
      ...kept,
      name,
      identity,
      home: new Vector3(),
      before: old?.before,
      touchedAt,
      cameAt: isNew ? this.scene.now : cameAt,
      ...own,
    });
  }

  /** A line between others: it is drawn anew every time, and answers nothing. */
  showLine(name: string, line: Object3D, own: Own): Prop & Own {
    const [body, model, anchor] = [new Group(), new Object3D(), new Object3D()];
    const times = { touchedAt: NEVER, cameAt: NEVER };
    const prop = {
      name,
      identity: name,
      look: '',
      object: line.add(body, anchor),
      body,
      model,
      anchor,
      box: new Box3(),
    };
    return this.keep({ ...prop, home: new Vector3(), ...times, ...own });
  }

  private build(look: string, { model, box }: ModelCopy) {
    const [object, body, anchor] = [this.scene.stage.worldGroup(), new Group().add(model), new Object3D()];
    box.getCenter(anchor.position);
    object.add(body, anchor);
    groundThings(this.scene.stage, model);
    return { look, object, body, model, box, anchor };
  }

  private keep(prop: Prop & Own): Prop & Own {
    this.props.set(prop.name, prop);
    return prop;
  }

  // Moving

  /** Puts a thing to its home. With a way it goes there from where it stood. */
  put(prop: Prop, place: Vector3, way?: Way): void {
    prop.object.position.copy(place);
    prop.home.copy(place);
    // What lies on a thing that the child has brought comes with it.
    const below = this.all.find(({ object }) => object === prop.object.parent);
    if (below && this.isBrought(below)) return;
    if (way && prop.before && !this.isBrought(prop)) this.moveResult(prop.name, place.toArray(), { way });
  }

  moveResult(name: string, to: Point, { ms, done, from, way = STRAIGHT }: Journey = {}): void {
    const prop = this.props.get(name);
    if (!prop) return;
    const { object, home, before } = prop;
    home.set(...to);
    this.stop(name);
    object.parent!.updateWorldMatrix(true, false);
    // What the child has brought is there already, and takes its time all the same.
    const brought = !from && this.isBrought(prop);
    const seenHere = before && object.parent!.worldToLocal(before.seen.position.clone());
    const start = from?.clone() ?? (brought ? home : (seenHere ?? object.position));
    const still = settings.reducedMotion || (!brought && start.distanceTo(home) < SAME_PLACE);
    object.position.copy(still ? home : start);
    if (still && !done) return;
    const duration = still ? 1 : (ms ?? way.ms);
    const trip = { object, from: object.position.clone(), to: home.clone(), way, done };
    this.trips.push({ ...trip, start: this.scene.now, ms: duration });
  }

  /** The child has brought it there: the hand shows its way. */
  protected isBrought({ name, before }: Prop): boolean {
    return this.scene.hand.brings(this.scene.nameOf(before?.name ?? name));
  }

  private stop(name: string): void {
    const object = this.props.get(name)?.object;
    this.trips = this.trips.filter(trip => trip.object !== object);
  }

  /** How long it is on its way, in ms; 0 if it stands. */
  protected journeyOf({ object }: Prop): number {
    return this.trips.find(trip => trip.object === object)?.ms ?? 0;
  }

  /** Once a frame of play: moves on what is on its way, or ends every way at once; then tells what has arrived. */
  travel(atOnce = false): void {
    const now = this.scene.now;
    const arrived = this.trips.filter(trip => {
      const { object, from, to, start, ms, way } = trip;
      trip.turn ??= object.rotation.clone();
      const part = atOnce ? 1 : travelProgress(start, now, ms);
      if (part < 1) {
        way.pose(object, from, to, part);
        return false;
      }
      object.position.copy(to);
      object.rotation.copy(trip.turn);
      return true;
    });
    this.trips = this.trips.filter(trip => !arrived.includes(trip));
    for (const { done } of arrived) done?.();
  }

  // Answers to touches

  touch(name: string): void {
    const prop = this.props.get(name);
    if (prop) prop.touchedAt = this.scene.now;
  }

  /** Once a frame: things squash when they are touched, and pop up when they come. */
  enliven(): void {
    const now = this.scene.now;
    const calm = settings.reducedMotion;
    for (const { body, touchedAt, cameAt } of this.props.values()) {
      body.visible = calm || now >= cameAt;
      scaleLively(body, (now - touchedAt) / 1000, (now - cameAt) / 1000, calm);
    }
  }
}
