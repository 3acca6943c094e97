// How things are seen for the moment: under the finger, on their way after it, squashed by a touch, wriggling for the
// help. For the game they stand where it has posed them, all the while: each is put back as soon as a frame is drawn.

import { type Object3D, Quaternion, Vector3 } from 'three';
import { settings } from '../../core/settings';
import { isMesh } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { travelProgress } from '../kits/ActionClock';
import { bounce } from '../kits/bounce';
import { applyCarryPose, applyPose, type ObjectPose, poseSnapshot, worldPoseSnapshot } from '../kits/carry';
import { flightPose, type Way } from './flightPose';
import { HelpJiggle } from './HelpJiggle';

export interface Flight extends Omit<Way, 'to'> {
  /** What flies, if it is not the thing of this name itself. */
  object?: Object3D;
  /** Where it goes; without it, to wherever the game has it meanwhile. */
  to?: ObjectPose;
  ms: number;
  /** The move that counts when it has arrived. */
  then?(): void;
}

interface Underway extends Flight {
  since: number;
  /** What had the name when it set out. */
  thing?: Object3D;
}

const UP = new Vector3(0, 1, 0);

export class ShownPoses {
  readonly helpJiggle = new HelpJiggle();
  private readonly flights = new Map<string, Underway>();
  private readonly touched = new Map<string, number>();

  /** `find` gives the present object of a name; the game may have built it anew. Times are in ms of play. */
  constructor(
    stage: ActivityStage,
    private readonly find: (name: string) => Object3D | undefined,
    private readonly now: () => number,
    private readonly carried: () => { name: string; pose: ObjectPose } | undefined,
  ) {
    stage.beforeDrawing(() => this.show());
  }

  touch(name: string): void {
    this.touched.set(name, this.now());
  }

  fly(name: string, flight: Flight): void {
    this.flights.set(name, { ...flight, since: this.now(), thing: this.find(name) });
  }

  /** It is where it belongs, at once. */
  land(name: string): void {
    const flight = this.flights.get(name);
    this.flights.delete(name);
    flight?.then?.();
  }

  flies(name: string): boolean {
    return this.flights.has(name);
  }

  get flying(): boolean {
    return this.flights.size > 0;
  }

  /** Something is on its way whose move has yet to count. */
  get delivering(): boolean {
    return [...this.flights.values()].some(({ then }) => then);
  }

  /** Once a frame, before the game's own step: what has arrived counts. */
  arrive(): void {
    this.end(({ since, ms, then }) => this.now() - since >= (settings.reducedMotion && !then ? 0 : ms));
  }

  /** Everything is where it belongs, and counts. */
  arriveAll(): void {
    this.end(() => true);
  }

  private end(over: (flight: Underway) => boolean): void {
    const arrived = [...this.flights].filter(([, flight]) => over(flight));
    for (const [name] of arrived) this.flights.delete(name);
    for (const [, { then }] of arrived) then?.();
  }

  /** Poses what is seen elsewhere or otherwise than the game has it. Returns what puts it back. */
  private show(): () => void {
    const { flights, touched } = this;
    const held = this.carried();
    const names = new Set([...touched.keys(), ...flights.keys(), ...this.helpJiggle.wanted]);
    if (held) names.add(held.name);
    const homes: [Object3D, ObjectPose][] = [];
    for (const name of names) {
      const flight = flights.get(name);
      const object = flight?.object ?? this.find(name);
      if (!object) continue;
      homes.push([object, poseSnapshot(object)]);
      if (held?.name === name) applyCarryPose(object, held.pose);
      else if (flight && (flight.object || isAlike(object, flight.thing)))
        applyCarryPose(object, this.underway(object, flight));
      if (settings.reducedMotion) continue;
      this.giveWay(object, name);
      this.jiggleHelp(object, name);
    }
    return () => {
      for (const [object, home] of homes.reverse()) {
        applyPose(object, home);
        object.updateWorldMatrix(false, true);
      }
    };
  }

  private underway(thing: Object3D, { since, ms, to, ...way }: Underway): ObjectPose {
    return flightPose({ ...way, to: to ?? worldPoseSnapshot(thing) }, travelProgress(since, this.now(), ms));
  }

  private giveWay({ scale }: Object3D, name: string): void {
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

/** Whether this is the other thing, or was built anew as that: another one may have its name by now. */
export function isAlike(thing: Object3D, other: Object3D | undefined): boolean {
  return thing === other || (other !== undefined && shapesOf(thing) === shapesOf(other));
}

function shapesOf(thing: Object3D): string {
  const corners: number[] = [];
  thing.traverse(part => {
    if (isMesh(part)) corners.push(part.geometry.attributes.position.count);
  });
  return corners.join();
}
