// What the child lets go is seen on its way to where it belongs: home again, or to its new place. On an errand it calls
// somewhere first.

import type { Object3D } from 'three';
import { applyCarryPose, type CarryPose, glidePose } from './carry';

interface Flight {
  stops: readonly CarryPose[];
  since: number;
}

export class Landings {
  private readonly flights = new Map<Object3D, Flight>();

  /** How long the way takes, and each part of an errand. */
  constructor(private readonly seconds: number) {}

  /** With the pose in which it was let go, and the time in seconds. The same stop twice is a stay. */
  start(thing: Object3D, from: CarryPose, time: number, ...errand: readonly CarryPose[]): void {
    this.flights.set(thing, { stops: [from, ...errand], since: time });
  }

  /** The part of its way on which the thing is, from 1, or 0 when it has arrived. */
  leg(thing: Object3D, time: number): number {
    const flight = this.flights.get(thing);
    if (!flight) return 0;
    const leg = Math.floor((time - flight.since) / this.seconds) + 1;
    return leg > flight.stops.length ? 0 : leg;
  }

  /** Poses the thing at its place in the world, or on the way there. The place may move meanwhile. */
  settle(thing: Object3D, place: CarryPose, time: number): void {
    const flight = this.flights.get(thing);
    const leg = this.leg(thing, time);
    if (!flight || !leg) {
      this.flights.delete(thing);
      return applyCarryPose(thing, place, { facing: true });
    }
    const { stops, since } = flight;
    const part = (time - since) / this.seconds - (leg - 1);
    applyCarryPose(thing, glidePose(stops[leg - 1], stops[leg] ?? place, part), { facing: true });
  }
}
