// Poses things for the drawn frame alone: carried under the finger, flying after they were let go, squashed by a touch,
// wriggling for the help. Right after each frame they are back where the game has posed them.

import { type Euler, type Object3D, Quaternion, Vector3 } from 'three';
import { settings } from '../../core/settings';
import { isMesh } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { travelProgress } from '../kits/ActionClock';
import { bounce } from '../kits/bounce';
import { applyCarryPose, applyPose, type ObjectPose, poseSnapshot, worldPoseSnapshot } from '../kits/carry';
import { type FlightPath, flightPose } from './flightPose';
import { HelpJiggle } from './HelpJiggle';

export interface Flight extends Omit<FlightPath, 'to'> {
  /** The object that flies, if it isn't the named thing itself. */
  object?: Object3D;
  /** Where it flies to. Without this it flies to where the game has posed it by then. */
  to?: ObjectPose;
  ms: number;
  /** It is seen with calm motion too. Otherwise the thing is there at once. */
  calm?: boolean;
  /**
   * Makes the thing's move, if that counts only on arrival. If the child presses again before, the move is made at once:
   * `seen` is where the thing is by then, and `left` how many ms its flight would still take.
   */
  then?(seen: ObjectPose, left: number): void;
  /** The object that shows the thing after its move. If that was made early, this object flies the rest of the way. */
  becomes?(): Object3D | undefined;
}

interface Underway extends Flight {
  since: number;
  /** The object that had the name when the flight began. */
  thing?: Object3D;
}

/** Ends the name of a flight whose move is made, since the thing's own name may belong to another one by now. */
const LANDING = '-landing';
const UP = new Vector3(0, 1, 0);

export class ShownPoses {
  readonly helpJiggle = new HelpJiggle();
  private readonly flights = new Map<string, Underway>();
  private readonly touched = new Map<string, number>();

  /** `find` returns what has a name at present, since the game may have rebuilt it. Times are in ms of play. */
  constructor(
    stage: ActivityStage,
    private readonly find: (name: string) => { object: Object3D; stiff?: boolean } | undefined,
    private readonly now: () => number,
    private readonly carried: () => { name: string; pose: ObjectPose } | undefined,
  ) {
    stage.beforeDrawing(() => this.show());
  }

  touch(name: string): void {
    this.touched.set(name, this.now());
  }

  fly(name: string, flight: Flight): void {
    this.flights.set(name, { ...flight, since: this.now(), thing: this.find(name)?.object });
  }

  /** Ends a flight at once, as if the thing had arrived. */
  land(name: string): void {
    const flight = this.flights.get(name);
    this.flights.delete(name);
    if (flight) this.makeMove(name, flight);
  }

  /** A finger takes a thing that still flies: its flight ends at once. Another object that flies under its name flies on. */
  catch(name: string): void {
    const taken = this.find(name)?.object;
    for (const [flying, { object }] of [...this.flights])
      if (object ? object === taken : flying === name) this.land(flying);
  }

  flies(name: string): boolean {
    return this.flights.has(name);
  }

  get flying(): boolean {
    return this.flights.size > 0;
  }

  /** Whether something is flying whose move is made only on arrival. */
  get delivering(): boolean {
    return [...this.flights.values()].some(({ then }) => then);
  }

  /** Ends the flights that have arrived, and makes their moves. Called every frame, before the game's own step. */
  arrive(): void {
    const isSeen = ({ calm, then }: Flight) => calm || then || !settings.reducedMotion;
    this.end(flight => this.now() - flight.since >= (isSeen(flight) ? flight.ms : 0));
  }

  /** Ends the flights at once whose moves are made only on arrival, and makes them. */
  deliver(): void {
    this.end(({ then }) => then !== undefined);
  }

  /** Ends all flights at once, and makes their moves. */
  arriveAll(): void {
    this.end(() => true);
  }

  private end(over: (flight: Underway) => boolean): void {
    const arrived = [...this.flights].filter(([, flight]) => over(flight));
    for (const [name] of arrived) this.flights.delete(name);
    for (const [name, flight] of arrived) this.makeMove(name, flight);
  }

  private makeMove(name: string, flight: Underway): void {
    const { then, becomes, ...way } = flight;
    const { object = way.thing } = way;
    const left = Math.max(0, way.since + way.ms - this.now());
    then?.(object ? this.underway(object, flight) : way.from, left);
    const shown = left > 0 && becomes?.();
    if (shown) this.flights.set(name + LANDING, { ...way, object: shown, calm: true });
  }

  /**
   * Poses everything that is seen in another way than the game has posed it. Returns a function that puts it all back.
   */
  private show(): () => void {
    const { flights, touched } = this;
    const held = this.carried();
    const names = new Set([...touched.keys(), ...flights.keys(), ...this.helpJiggle.wanted]);
    if (held) names.add(held.name);
    const homes: [Object3D, ObjectPose, Euler][] = [];
    const pose = (object: Object3D, shown?: ObjectPose) => {
      homes.push([object, poseSnapshot(object), object.rotation.clone()]);
      if (shown) applyCarryPose(object, shown);
    };
    for (const name of names) {
      const flight = flights.get(name);
      const thing = this.find(name);
      const isHeld = held?.name === name;
      // The finger may hold the next piece from a tray while the last one is still flying.
      if (isHeld && flight?.object) pose(flight.object, this.underway(flight.object, flight));
      const object = (!isHeld && flight?.object) || thing?.object;
      if (!object) continue;
      const flies = flight && (flight.object || isAlike(object, flight.thing));
      pose(object, isHeld ? held.pose : flies ? this.underway(object, flight) : undefined);
      if (settings.reducedMotion || thing?.stiff) continue;
      this.squashTouched(object, name);
      this.jiggleHelp(object, name);
    }
    return () => {
      for (const [object, home, rotation] of homes.reverse()) {
        applyPose(object, home);
        // The same turn has several sets of angles. The game may change one of them in the next frame.
        object.rotation.copy(rotation);
        object.updateWorldMatrix(false, true);
      }
    };
  }

  private underway(thing: Object3D, { since, ms, to, ...way }: Underway): ObjectPose {
    return flightPose({ ...way, to: to ?? worldPoseSnapshot(thing) }, travelProgress(since, this.now(), ms));
  }

  private squashTouched({ scale }: Object3D, name: string): void {
    const { touched } = this;
    const squash = bounce((this.now() - (touched.get(name) ?? Number.NEGATIVE_INFINITY)) / 1000);
    if (squash === 0) touched.delete(name);
    scale.multiply(squashedBy(squash));
  }

  private jiggleHelp({ scale, quaternion }: Object3D, name: string): void {
    const { squash, twist } = this.helpJiggle.poseOf(name, performance.now() / 1000);
    quaternion.multiply(new Quaternion().setFromAxisAngle(UP, twist));
    scale.multiply(squashedBy(squash));
  }
}

const squashedBy = (part: number) => new Vector3(1 + part, 1 - part, 1 + part);

/** Whether two objects are the same thing, which may have been rebuilt. A different thing may have its name by now. */
export function isAlike(thing: Object3D, other: Object3D | undefined): boolean {
  return thing === other || (other !== undefined && shapesOf(thing) === shapesOf(other));
}

/** Tells different things apart by the sizes of their meshes. */
export function shapesOf(thing: Object3D): string {
  const corners: number[] = [];
  thing.traverse(part => {
    if (isMesh(part)) corners.push(part.geometry.attributes.position.count);
  });
  return corners.join();
}
