// Brings home what the child has let go, and sends things on an errand. A thing is at home at once, where a press
// finds it; only its model, which hangs in it without a pose of its own, is still on the way.

import type { Object3D } from 'three';
import { applyCarryPose, type CarryPose, glidePose, worldPose } from '../../activities/kits/carry';

const LEG_SECONDS = 0.42;
const HOP = 0.25;

interface Flight {
  stops: readonly CarryPose[];
  since: number;
  /** Towards the stop of this number; after the last one the way leads home. */
  leg: number;
}

export class HomeFlights {
  private readonly flights = new Map<Object3D, Flight>();

  /** From the first stop, a pose in the world, past the others; the same one twice is a stay. */
  start(model: Object3D, age: number, ...stops: readonly CarryPose[]): void {
    this.flights.set(model, { stops, since: age, leg: 0 });
  }

  /** The leg on which the model is, from 1, or 0 when it is home. */
  leg(model: Object3D): number {
    return this.flights.get(model)?.leg ?? 0;
  }

  /** Call it before the thing is picked up. */
  end(model: Object3D): void {
    if (!this.flights.delete(model)) return;
    model.position.set(0, 0, 0);
    model.scale.setScalar(1);
  }

  update(age: number): void {
    for (const [model, flight] of this.flights) {
      const { stops, since } = flight;
      const way = (age - since) / LEG_SECONDS;
      const passed = Math.floor(way);
      flight.leg = passed + 1;
      if (passed >= stops.length || !model.parent) {
        this.end(model);
        continue;
      }
      const next = stops[passed + 1] ?? worldPose(model.parent);
      applyCarryPose(model, glidePose(stops[passed], next, way - passed, HOP));
    }
  }
}
