// What the child lets go is seen on its way to where it belongs: home again, or to its new place.

import type { Object3D } from 'three';
import { applyCarryPose, type CarryPose, glidePose } from './carry';

export class Landings {
  private readonly flights = new Map<Object3D, { from: CarryPose; since: number }>();

  constructor(private readonly seconds: number) {}

  /** With the pose in which it was let go, and the time in seconds. */
  start(thing: Object3D, from: CarryPose, time: number): void {
    this.flights.set(thing, { from, since: time });
  }

  /** Poses the thing at its place in the world, or on the way there. The place may move meanwhile. */
  settle(thing: Object3D, place: CarryPose, time: number): void {
    const flight = this.flights.get(thing);
    const part = flight ? (time - flight.since) / this.seconds : 1;
    if (part >= 1) this.flights.delete(thing);
    const pose = flight && part < 1 ? glidePose(flight.from, place, part) : place;
    applyCarryPose(thing, pose, { facing: true });
  }
}
