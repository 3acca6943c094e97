// The market cart's way from the road's start to the stall. Pure, in the world. A heading turns its front from +x
// round the vertical axis; the distance is what its wheels roll.

import { Vector3 } from 'three';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { TAU } from '../../../../../world/kit/shapes';
import type { OrchardState } from '../../rules';
import { marketTurns } from './rules';

const START = [0, 0, 2] as const;
const BEND = 1.3;
const STALL = [0, 0, -1.2] as const;
/** After a wrong turn it comes round to where it was. */
const LOOP = 0.65;
/** It turns on the spot before it drives off. */
const TURNED = 0.2;

/** 0 where it starts, 1 at the bend that the first turn chooses, 2 beside the stall. */
export function cartPoint(round: number, stop: number): Vector3 {
  if (stop === 1) return new Vector3(marketTurns(round)[0] === 1 ? BEND : -BEND, 0, 0);
  return new Vector3(...(stop === 0 ? START : STALL));
}

export interface CartPlace {
  position: Vector3;
  heading: number;
  distance: number;
}

/** `step` is the stop where the drive ends. */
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

/** How far it has rolled in this round, loops and all. */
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
