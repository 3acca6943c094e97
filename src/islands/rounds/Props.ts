// The things of a round, by name. After every move the game names all things that are there now: one that was there
// before moves to its new place, one that looks different is built anew, and one that is not named is removed. A
// thing whose name changes with its place, such as a biscuit that becomes a part of a house, is recognised by its
// identity.

import { Box3, type Euler, Group, Object3D, Vector3 } from 'three';
import { travelProgress } from '../../activities/kits/ActionClock';
import { scaleLively } from '../../activities/kits/bounce';
import { type ObjectPose, poseSnapshot, worldPoseSnapshot } from '../../activities/kits/carry';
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
  /** Poses the thing on its way. `part` goes from 0 to 1. */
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
  /** The thing's first name, which stays the same wherever it goes. */
  identity: string;
  /** The game gives it its pose. */
  object: Object3D;
  /** Hangs in the object and holds the model. It squashes when the thing is touched. */
  body: Object3D;
  /** Stands for all that shapes the model. Only when it changes is the thing built anew. */
  look: string;
  model: Object3D;
  /** The model's bounds in its own space. */
  box: Box3;
  /** The middle of the model. */
  anchor: Object3D;
  /** Where the object rests, in its parent's space. */
  home: Vector3;
  /**
   * Set only during a redraw: the thing's last name and object, its pose in its last parent, where in the world it was seen,
   * and its trip if it was on its way.
   */
  before?: {
    name: string;
    object: Object3D;
    parent: Object3D | null;
    pose: ObjectPose;
    seen: ObjectPose;
    trip?: Trip;
  };
  /** When the child last touched it, in ms of play. */
  touchedAt: number;
  /** When it pops up, in ms of play. That may be later than it is drawn. */
  cameAt: number;
}

interface Journey {
  ms?: number;
  /** Where it starts, in its parent's space, if not where it stood. */
  from?: Vector3;
  way?: Way;
  /**
   * Runs when the thing has arrived, also with reduced motion. Every redraw sends the thing again, so `done` must
   * look at the state first.
   */
  done?(): void;
}

interface Trip {
  object: Object3D;
  from: Vector3;
  to: Vector3;
  /**
   * The rotation before the trip, which the object gets back at the end. It is read in the trip's first frame, since
   * the game may still turn what it has sent.
   */
  turn?: Euler;
  start: number;
  ms: number;
  way: Way;
  done?(): void;
}

const SAME_PLACE = 0.001;
const NEVER = Number.NEGATIVE_INFINITY;

/** `Own` is what a family of games adds to its props. */
export class Props<Own extends object> {
  private props = new Map<string, Prop & Own>();
  /** Set only during a redraw: the things that were there before, by identity. */
  private before: ReadonlyMap<string, Prop & Own> = new Map();
  private trips: Trip[] = [];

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

  /**
   * `name` names everything that is there from now on. Only things that pass `stays` count as having been there before.
   */
  draw(name: () => void, stays: (prop: Prop & Own) => boolean = () => true): void {
    const before = this.all;
    this.before = new Map(
      this.remember()
        .filter(stays)
        .map(prop => [prop.identity, prop]),
    );
    this.props = new Map();
    this.trips = [];
    name();
    // What is new pops up once everything else has gone to its place.
    const longest = Math.max(0, ...this.all.map(prop => this.showWay(prop)));
    for (const prop of this.all) if (!prop.before) prop.cameAt += longest;
    this.before = new Map();
    const kept = new Set<Object3D>();
    for (const prop of this.props.values()) {
      prop.before = undefined;
      kept.add(prop.object);
    }
    const gone = new Group();
    for (const { object } of before) if (!kept.has(object)) gone.add(object);
    // Only now, since the new things hold the models that they share with the old ones.
    if (gone.children.length > 0) this.scene.stage.remove(gone);
  }

  private remember(): (Prop & Own)[] {
    const { all, scene } = this;
    if (all.length === 0) return [];
    const seen = scene.stage.asDrawn(() => all.map(({ object }) => worldPoseSnapshot(object)));
    return all.map((prop, i) => {
      const { name, object } = prop;
      const { parent } = object;
      const trip = this.tripOf(object);
      return { ...prop, before: { name, object, parent, pose: poseSnapshot(object), seen: seen[i], trip } };
    });
  }

  /** The thing stands at the stage's origin until it is `put` somewhere. Every redraw makes a new record of it. */
  show(name: string, look: string, make: () => ModelCopy, own: Own, identity = name): Prop & Own {
    const old = this.before.get(identity);
    const kept = old?.look === look ? old : this.build(look, make());
    this.scene.stage.root.add(kept.object);
    for (const part of [kept.object, kept.body]) {
      part.position.set(0, 0, 0);
      part.rotation.set(0, 0, 0);
    }
    const comesNow = this.before.size > 0;
    const { touchedAt, cameAt } = old ?? { touchedAt: NEVER, cameAt: comesNow ? this.scene.now : NEVER };
    return this.keep({
      ...kept,
      name,
      identity,
      home: new Vector3(),
      before: old?.before,
      touchedAt,
      cameAt,
      ...own,
    });
  }

  /** A line between other things. It is built anew at every redraw, and does nothing when it is touched. */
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

  /** Gives a thing its place. With a `way`, it is seen going there from where it stood. */
  put(prop: Prop, place: Vector3, way?: Way): void {
    const { name, object, home, before } = prop;
    object.position.copy(place);
    home.copy(place);
    if (!way || !before || this.isBrought(prop)) return;
    const { parent, pose, seen, trip } = before;
    // In its parent's space: a thing that lies on another one moves along with it, and needs no way of its own.
    const isThere = (at: Vector3) => parent === object.parent && at.distanceTo(place) < SAME_PLACE;
    const stays = isThere(pose.position);
    const { hand } = this.scene;
    const thing = this.scene.nameOf(name);
    if (trip && isThere(trip.to)) {
      // It is on its way there already, and goes on.
      object.position.copy(pose.position);
      this.trips.push({ ...trip, object, turn: undefined, done: undefined });
    } else if (hand.flies(thing) && !(stays && object === before.object)) {
      // It has just left the finger, near the camera, where things are drawn small. Only the hand can bring it back from there.
      hand.fly(thing, { object, from: seen, ms: way.ms });
    } else if (!stays) this.moveResult(name, place.toArray(), { way });
  }

  moveResult(name: string, to: Point, { ms, done, from, way = STRAIGHT }: Journey = {}): void {
    const prop = this.props.get(name);
    if (!prop) return;
    const { object, home, before } = prop;
    home.set(...to);
    this.stop(name);
    object.parent!.updateWorldMatrix(true, false);
    // A thing that the child has brought is there already, but its trip takes its time all the same.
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

  /** Whether the child has just brought it there. Then the hand shows its way. */
  protected isBrought({ name, before }: Prop): boolean {
    return this.scene.hand.brings(this.scene.nameOf(before?.name ?? name));
  }

  private stop(name: string): void {
    const object = this.props.get(name)?.object;
    this.trips = this.trips.filter(trip => trip.object !== object);
  }

  /**
   * Called when all things are named. They still know where they were before. Returns how long the thing is on its way, in
   * ms; 0 if it stands still.
   */
  protected showWay({ object }: Prop & Own): number {
    return this.tripOf(object)?.ms ?? 0;
  }

  private tripOf(object: Object3D): Trip | undefined {
    return this.trips.find(trip => trip.object === object);
  }

  /**
   * Call it once a frame of play. It moves all that is on its way, or ends all trips `atOnce`, and then runs their
   * `done`.
   */
  travel(atOnce = false): void {
    const now = this.scene.now;
    const arrived = this.trips.filter(trip => {
      const { object, from, to, start, ms, way } = trip;
      trip.turn ??= object.rotation.clone();
      const part = atOnce ? 1 : travelProgress(start, now, ms);
      way.pose(object, from, to, part);
      if (part < 1) return false;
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

  /** Call it once a frame: things squash when they are touched, and pop up when they come. */
  enliven(): void {
    const now = this.scene.now;
    const calm = settings.reducedMotion;
    for (const { body, touchedAt, cameAt } of this.props.values()) {
      body.visible = calm || now >= cameAt;
      scaleLively(body, (now - touchedAt) / 1000, (now - cameAt) / 1000, calm);
    }
  }
}
