// The market cart's way from the road's start to the stall, in world units. A heading of 0 points along +x; the
// distance is how far the wheels have rolled.

import { Vector3 } from 'three';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { TAU } from '../../../../../world/kit/shapes';
import type { OrchardState } from '../../rules';
import { marketTurns } from './rules';

const START = [0, 0, 2] as const;
const BEND = 1.3;
const STALL = [0, 0, -1.2] as const;
/** After a wrong turn the cart drives a circle of this radius, back to where it was. */
const LOOP = 0.65;
/** The part of a drive in which the cart turns on the spot, before it sets off. */
const TURNED = 0.35;

/** Where a stop is: 0 at the road's start, 1 at the bend on the side of the first turn, 2 beside the stall. */
function cartPoint(round: number, stop: number): Vector3 {
  if (stop === 1) return new Vector3(marketTurns(round)[0] === 1 ? BEND : -BEND, 0, 0);
  return new Vector3(...(stop === 0 ? START : STALL));
}

export interface CartPlace {
  position: Vector3;
  heading: number;
  distance: number;
}

/** Where the cart is after a part of a drive (0 to 1). `step` is the stop where the drive ends. */
export function marketCartRoute(round: number, step: number, progress: number, wrongTurn = false): CartPlace {
  const stop = cartPoint(round, step);
  const last = headingAt(round, step);
  if (wrongTurn) {
    const turn = TAU * ease(progress);
    const heading = last + turn - TAU;
    const position = stop.addScaledVector(leftOf(last), LOOP).addScaledVector(leftOf(heading), -LOOP);
    return { position, heading, distance: LOOP * turn };
  }
  if (step === 0) return { position: stop, heading: last, distance: 0 };
  const from = cartPoint(round, step - 1);
  const first = headingAt(round, step - 1);
  const driven = ease((progress - TURNED) / (1 - TURNED));
  return {
    position: from.clone().lerp(stop, driven),
    heading: first + (last - first) * ease(clamp01(progress / TURNED)),
    distance: from.distanceTo(stop) * driven,
  };
}

/** How far the cart has rolled in this round, with the circles after wrong turns. */
export function cartDistance({ round, history }: OrchardState): number {
  let stop = 0;
  let distance = 0;
  for (const { type, i } of history) {
    if (type !== 'steer') continue;
    const right = i === marketTurns(round)[stop];
    if (right) stop++;
    distance += marketCartRoute(round, stop, 1, !right).distance;
  }
  return distance;
}

function headingAt(round: number, stop: number): number {
  if (stop === 0) return 0;
  const way = cartPoint(round, stop).sub(cartPoint(round, stop - 1));
  return Math.atan2(-way.z, way.x);
}

const leftOf = (heading: number) => new Vector3(-Math.sin(heading), 0, -Math.cos(heading));
