// The gulls' way round their island: a tilted, wobbling ellipse, and the flight that joins it from afar.

import type { Vector3Like } from 'three';
import { clamp, clamp01 } from '../kit/easing';
import type { Random } from '../kit/random';
import { TAU } from '../kit/shapes';

export interface BirdOrbit {
  cx: number;
  cz: number;
  rx: number;
  rz: number;
  tilt: number;
  /** Radians a second; the sign is the direction. */
  speed: number;
  phase: number;
  altitude: number;
  bob: number;
  wobble: number;
  since: number;
  /** How many seconds the gull takes to fly in from afar; 0 if it doesn't. */
  entry: number;
  dx: number;
  dy: number;
  dz: number;
}

const ENTRY_SPEED = 11;
const ENTRY_DIRECTIONS = 24;

/** Keep the order of the random draws: it decides how the gulls of a place fly, on every device. */
export function newBirdOrbit(random: Random, altitude: number): BirdOrbit {
  const size = 3.8 + 5 * random();
  const direction = random() < 0.5 ? -1 : 1;
  return {
    cx: (random() - 0.5) * 5,
    cz: (random() - 0.5) * 5,
    rx: size,
    rz: size * (0.62 + 0.36 * random()),
    tilt: random() * Math.PI,
    speed: direction * (0.12 + 0.1 * random()),
    phase: random() * TAU,
    altitude: altitude + 1.3 * random(),
    bob: 0.15 + 0.35 * random(),
    wobble: 0.12 * random(),
    since: Number.NEGATIVE_INFINITY,
    entry: 0,
    dx: 0,
    dy: 0,
    dz: 0,
  };
}

export function orbitPoint(orbit: BirdOrbit, time: number): Vector3Like {
  const n = orbit.phase + orbit.speed * time;
  const swell = 1 + orbit.wobble * Math.sin(2 * n + orbit.tilt);
  const u = Math.cos(n) * orbit.rx * swell;
  const v = Math.sin(n) * orbit.rz * swell;
  const cos = Math.cos(orbit.tilt);
  const sin = Math.sin(orbit.tilt);
  return {
    x: orbit.cx + u * cos - v * sin,
    y: orbit.altitude + orbit.bob * Math.sin(1.7 * n + 3 * orbit.tilt),
    z: orbit.cz + u * sin + v * cos,
  };
}

/** Where the gull is, also while it flies in: the distance from its orbit shrinks to nothing. */
export function orbitEntryPoint(orbit: BirdOrbit, time: number): Vector3Like {
  const point = orbitPoint(orbit, time);
  if (orbit.entry <= 0 || time >= orbit.since + orbit.entry) return point;
  const left = (1 - clamp01((time - orbit.since) / orbit.entry)) ** 2;
  return {
    x: point.x + orbit.dx * left,
    y: point.y + orbit.dy * left,
    z: point.z + orbit.dz * left,
  };
}

/** Lets the gull fly in from behind and above, and join its orbit away from a point where it was startled. */
export function birdEntry(
  orbit: BirdOrbit,
  now: number,
  distance: number,
  random: Random,
  avoid?: { x: number; z: number },
  clearance = 7,
): void {
  orbit.since = now;
  orbit.entry = distance > 0 ? clamp(distance / ENTRY_SPEED, 3.5, 8) : 0;
  const arrival = now + orbit.entry;

  const first = random() * TAU;
  let best = { phase: orbit.phase, gap: Number.NEGATIVE_INFINITY };
  for (let m = 0; m < ENTRY_DIRECTIONS && best.gap < clearance; m++) {
    orbit.phase = first + (m * TAU) / ENTRY_DIRECTIONS - orbit.speed * arrival;
    const point = orbitPoint(orbit, arrival);
    const gap = avoid ? Math.hypot(point.x - avoid.x, point.z - avoid.z) : Number.POSITIVE_INFINITY;
    if (gap > best.gap) best = { phase: orbit.phase, gap };
  }
  orbit.phase = best.phase;

  const at = orbitPoint(orbit, arrival);
  const next = orbitPoint(orbit, arrival + 0.1);
  const length = Math.hypot(next.x - at.x, next.z - at.z) || 1;
  const backX = -(next.x - at.x) / length;
  const backZ = -(next.z - at.z) / length;
  const turn = (random() - 0.5) * 1.1;
  orbit.dx = (backX * Math.cos(turn) - backZ * Math.sin(turn)) * distance;
  orbit.dz = (backX * Math.sin(turn) + backZ * Math.cos(turn)) * distance;
  orbit.dy = 2.5 + random() * 4;
}
