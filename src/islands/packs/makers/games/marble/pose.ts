// The marble's way down three ramps into its cup, which follows the ramps while they tilt, and its flight back up past them.

import { type Object3D, Vector3 } from 'three';
import { clamp01, ease } from '../../../../../world/kit/easing';
import type { MakerState } from '../../rules/state';
import { marbleRampTargets } from './round';

const { cos, sin } = Math;

const RESTING_TILT = 0.18;
/** How much steeper or flatter a ramp lies for each step that it is off its guide. */
const TILT_STEP = 0.055;
/** How far the marble's middle is above a ramp's middle. */
const RIDE = 0.275;
/** How far in front of the ramps' middles the marble flies. */
const FRONT = 0.9;
/** The parts of the way at which the marble begins to fall or to roll again. */
const BREAKS = [0, 0.21, 0.33, 0.54, 0.66, 0.87, 1] as const;
/** Where the marble begins and ends to roll on each ramp, from the ramp's middle. */
const ROLLS = [
  [-1.12, 1.225],
  [1.225, -1.225],
  [-1.225, 1.225],
] as const;

export const MARBLE_CUP_POINT = new Vector3(1.25, -1.995, 0);

export const marbleRampHeight = (ramp: number): number => 0.8 - 1.1 * ramp;

export const marbleRampTilt = (ramp: number, setting: number, run: number): number =>
  (ramp === 1 ? RESTING_TILT : -RESTING_TILT) + (setting - marbleRampTargets(run)[ramp]) * TILT_STEP;

/** The part of its way that the marble gets: up to the first wrong ramp. */
export function marbleReach({ done, round, step, cells }: MakerState): number {
  const targets = marbleRampTargets(round + step);
  const wrong = done ? -1 : targets.findIndex((target, ramp) => cells[ramp] !== target);
  return wrong < 0 ? 1 : [0, 0.33, 0.66][wrong];
}

function onRamp(ramps: readonly Object3D[], ramp: number, along: number): Vector3 {
  const tilt = ramps[ramp].rotation.z;
  return new Vector3(
    cos(tilt) * along - sin(tilt) * RIDE,
    marbleRampHeight(ramp) + sin(tilt) * along + cos(tilt) * RIDE,
    0,
  );
}

export function marblePathPoint(movers: readonly Object3D[], fraction: number): Vector3 {
  const part = clamp01(fraction);
  const stretch = Math.max(0, BREAKS.findIndex(end => part <= end) - 1);
  const along = (part - BREAKS[stretch]) / (BREAKS[stretch + 1] - BREAKS[stretch]);
  const ramp = Math.floor(stretch / 2);
  const [start, end] = ROLLS[ramp];
  if (stretch % 2 === 0) return onRamp(movers, ramp, start + (end - start) * along);
  const from = onRamp(movers, ramp, end);
  const to = ramp === 2 ? MARBLE_CUP_POINT : onRamp(movers, ramp + 1, ROLLS[ramp + 1][0]);
  return new Vector3(from.x + (to.x - from.x) * along, from.y + (to.y - from.y) * along ** 2, 0);
}

/** A point of the marble's flight to another place, which leads past the front of the ramps and their knobs. */
export function marbleFlightPoint(from: Vector3, to: Vector3, hop: number, progress: number): Vector3 {
  const eased = ease(progress);
  const arc = sin(Math.PI * eased);
  const point = from.clone().lerp(to, eased);
  point.y += hop * arc;
  point.z = Math.min(FRONT, from.distanceTo(to)) * Math.sqrt(arc);
  return point;
}
