// The sea before the pirate's cannon as pure functions: how the camera frames it, where boats and gulls are at
// a time, how a shot flies and what it hits. Units are world units and seconds.

import type { Vector3Like } from 'three';
import type { PerspectiveView } from './ActivityStage';
import { SLIMMEST } from './kits/nearView';

export const WATER_LEVEL = -0.72;
export const BOAT_COLORS = [0xec9e83, 0xe5c65b, 0x9c9bd0, 0x7bbda8, 0xd794b1] as const;

const CALM_BOAT_RATE = 0.28;
const CALM_GULL_RATE = 0.55;

const LANE_DEPTHS = [-11.5, -16, -21, -27, -35];
const TRAVEL_SECONDS = 17;
const PAUSE_SECONDS = 0.65;

/** From a boat's origin to its target board. */
const DECK = { up: 1.62, near: 0.37 };

/** `reach`: how far a pass begins and ends from the middle at least. `room` is what the gull itself takes beyond the edge. */
const GULL = { cycle: 23, flight: 18, start: 5, apart: 7.3, reach: { slim: 9, others: 14.85 }, room: 1.4 };
/** How far out, along z, a shot that is aimed at the water can come down. */
export const WATER_RANGE = { near: -32, far: -65 };
/** For a press that points at no water. */
const DEFAULT_AIM = { x: 0, y: WATER_LEVEL, z: -48 };

type Heading = 1 | -1;

export interface BoatLane {
  z: number;
  /** A crossing runs from one end at this distance from the middle to the other. */
  halfSpan: number;
  travelSeconds: number;
  pauseSeconds: number;
  /** Seconds that place the boat in its cycle. */
  phase: number;
  initialHeading: Heading;
  color: number;
}

export interface BoatPosition extends Vector3Like {
  /** Number of the crossing, from 0. */
  pass: number;
  heading: Heading;
  /** False while the boat waits at the end of a crossing. */
  sailing: boolean;
  velocityX: number;
}

export interface AimSolution {
  target: BoatPosition;
  duration: number;
  arc: number;
}

export interface GullPass {
  visible: boolean;
  pass: number;
  point: Vector3Like;
  heading: Heading;
}

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));
const distanceAcross = (from: Vector3Like, to: Vector3Like) => Math.hypot(to.x - from.x, to.z - from.z);
const boatRate = (reduced: boolean) => (reduced ? CALM_BOAT_RATE : 1);

export function pirateCameraPose(
  aspect: number,
): Required<Pick<PerspectiveView, 'position' | 'target' | 'fov'>> {
  if (aspect > 1.3) return { position: [0, 2.85, 8.6], target: [0, -1.8, -24], fov: 46 };
  const position = aspect < 0.65 ? ([-0.35, 2.85, 12] as const) : ([0, 2.85, 8.6] as const);
  return { position, target: [0, -3.9, -24], fov: 55 };
}

/** How far the child sees to each side at this depth. */
function sightAside(z: number, aspect: number): number {
  const { position, fov } = pirateCameraPose(aspect);
  return (position[2] - z) * Math.tan((fov * Math.PI) / 360) * Math.max(SLIMMEST, aspect);
}

/** The five lanes of a voyage, the nearest first. Each crossing starts and ends just out of sight. */
export function boatLanes(voyage: number, aspect: number): BoatLane[] {
  const shift = voyage % 3;
  return LANE_DEPTHS.map((depth, lane) => {
    const z = depth - 0.65 * shift;
    return {
      z,
      halfSpan: 1.04 * sightAside(z, aspect) + 2.2,
      travelSeconds: TRAVEL_SECONDS,
      pauseSeconds: PAUSE_SECONDS,
      phase: (lane * 2 * (TRAVEL_SECONDS + PAUSE_SECONDS)) / 5 + 1.8 + 1.3 * shift,
      initialHeading: voyage % 2 ? -1 : 1,
      color: BOAT_COLORS[(lane + voyage) % BOAT_COLORS.length],
    };
  });
}

export function boatPosition(lane: BoatLane, time: number, reducedMotion = false): BoatPosition {
  const { halfSpan, travelSeconds } = lane;
  const rate = boatRate(reducedMotion);
  const clock = Math.max(0, time) * rate + lane.phase;
  const cycle = travelSeconds + lane.pauseSeconds;
  const pass = Math.floor(clock / cycle);
  // Not the remainder: rounding could make it a whole cycle, and the boat would flash up at the far end.
  const part = Math.max(0, clock - pass * cycle) / travelSeconds;
  const heading = (pass % 2 === 0 ? lane.initialHeading : -lane.initialHeading) as Heading;
  const sailing = part < 1;
  return {
    x: heading * halfSpan * (2 * Math.min(1, part) - 1),
    y: WATER_LEVEL + 0.1 + 0.045 * Math.sin(0.85 * time + lane.phase),
    z: lane.z + 0.3 * Math.sin(0.15 * time + lane.phase),
    pass,
    heading,
    sailing,
    velocityX: sailing ? ((heading * 2 * halfSpan) / travelSeconds) * rate : 0,
  };
}

/** The boat's position, moved onto its target board. */
export function boatAimPoint(lane: BoatLane, time: number, reduced = false): BoatPosition {
  const boat = boatPosition(lane, time, reduced);
  return { ...boat, y: boat.y + DECK.up, z: boat.z + DECK.near };
}

export function shotDuration(from: Vector3Like, to: Vector3Like): number {
  return clamp(distanceAcross(from, to) / 45, 0.55, 0.9);
}

export function shotArc(from: Vector3Like, to: Vector3Like): number {
  return clamp(0.014 * distanceAcross(from, to), 0.18, 0.62);
}

/** Where a ball is after part t of its flight. */
export function ballisticPoint(from: Vector3Like, to: Vector3Like, t: number, arc: number): Vector3Like {
  const part = Number.isFinite(t) ? clamp(t, 0, 1) : 0;
  const between = (start: number, end: number) => start + (end - start) * part;
  return {
    x: between(from.x, to.x),
    y: between(from.y, to.y) + 4 * arc * part * (1 - part),
    z: between(from.z, to.z),
  };
}

/** Aims at where the boat's board will be when the ball gets there. */
export function leadAim(lane: BoatLane, time: number, muzzle: Vector3Like, reduced = false): AimSolution {
  let target = boatAimPoint(lane, time, reduced);
  let duration = shotDuration(muzzle, target);
  for (let round = 0; round < 5; round++) {
    target = boatAimPoint(lane, time + duration, reduced);
    duration = shotDuration(muzzle, target);
  }
  return { target, duration, arc: shotArc(muzzle, target) };
}

/** The index of the nearest target that is not hit yet, or -1; of two equally near ones the later. */
export function nearestTarget(
  point: Vector3Like,
  targets: readonly { point: Vector3Like; hit: boolean }[],
  radius = 1.12,
): number {
  let nearest = -1;
  let reach = radius;
  targets.forEach((target, index) => {
    const distance = Math.hypot(target.point.x - point.x, target.point.y - point.y, target.point.z - point.z);
    if (target.hit || distance > reach) return;
    nearest = index;
    reach = distance;
  });
  return nearest;
}

/**
 * Over four passes a gull crosses out and back at its own depth, then out and back coming nearer. Each pass starts and ends
 * out of sight.
 */
export function gullPass(time: number, gull: number, aspect: number, reduced = false): GullPass {
  const clock = time * (reduced ? CALM_GULL_RATE : 1) + GULL.start + GULL.apart * gull;
  const pass = Math.floor(clock / GULL.cycle);
  const flown = (clock - pass * GULL.cycle) / GULL.flight;
  const part = Math.min(1, flown);
  const kind = (pass + gull) % 4;
  const heading: Heading = kind % 2 === 0 ? 1 : -1;
  const bow = Math.sin(Math.PI * part);
  const z = kind < 2 ? -15 - 3 * gull + 3 * bow : -28 + 18 * part;
  const least = aspect < 0.65 ? GULL.reach.slim : GULL.reach.others;
  const reach = Math.max(least, sightAside(z, aspect) + GULL.room);
  return {
    visible: flown < 1,
    pass,
    heading,
    point: {
      x: heading * reach * (2 * part - 1),
      y: 3.25 + 0.85 * gull + 1.2 * bow,
      z,
    },
  };
}

/** Where a shot that is aimed at the water comes down. */
export function clampWaterAim(point?: Vector3Like | null): Vector3Like {
  if (!point || ![point.x, point.y, point.z].every(Number.isFinite)) return { ...DEFAULT_AIM };
  return { x: clamp(point.x, -35, 35), y: WATER_LEVEL, z: clamp(point.z, WATER_RANGE.far, WATER_RANGE.near) };
}
