// How the sea's animals move: pure curves and routes over seconds, in the frame of the place they live around.

import { clamp01, ease } from '../kit/easing';
import { modulo } from '../kit/modulo';

/** With reduced motion animals appear and vanish where they are. */
export const CALM_FADE_SECONDS = 0.45;
export const calmFade = (seconds: number) => 1 - ease(seconds / CALM_FADE_SECONDS);

/** Straight ways past an island, from x0, z0 to x1, z1. */
const WHALE_ROUTES = [
  [-7, 14, 9, 16],
  [9, 10, 15, 3],
  [-8, 7, -8, -9],
  [7, -11, -5, -10],
] as const;
export const WHALE_ROUTE_SECONDS = 34;
export const WHALE_ROUTE_COUNT = WHALE_ROUTES.length;
export const WHALE_CYCLE_SECONDS = WHALE_ROUTE_SECONDS * WHALE_ROUTE_COUNT;

/** The whale comes up, swims the route's length, dives and waits under water for the next route. */
export function whaleRoute(seconds: number) {
  const t = Math.max(0, seconds);
  const route = Math.floor(t / WHALE_ROUTE_SECONDS) % WHALE_ROUTE_COUNT;
  const phase = t % WHALE_ROUTE_SECONDS;
  const [x0, z0, x1, z1] = WHALE_ROUTES[route];
  const along = Math.min(1, phase / 24);
  const rise = ease(phase / 4);
  const dive = ease((phase - 18) / 6);
  const rising = Math.sin(Math.PI * rise);
  const diving = Math.sin(Math.PI * dive);
  return {
    x: x0 + (x1 - x0) * along,
    z: z0 + (z1 - z0) * along,
    y: -1.65 + 1.48 * rise - 1.48 * dive,
    heading: Math.atan2(z1 - z0, -(x1 - x0)),
    pitch: -0.14 * rising + 0.2 * diving,
    surface: phase < 24,
    phase,
    route,
    ripple: Math.max(rising, diving),
  };
}

const FISH_REGIONS = [
  [0, 11],
  [10, 0],
  [0, -9],
  [-10, 1],
] as const;
/** Neighbouring fish are so many seconds apart in their cycles. */
const FISH_STAGGER = 2.3;

export const fishPeriod = (index: number) => 17 + (index % 5);

/** How far to shift a fish's clock so that it has just done the given share of a cycle. */
export function fishCycleOffset(clock: number, index: number, share: number): number {
  const period = fishPeriod(index);
  return modulo(share * period - clock - FISH_STAGGER * index, period);
}

/** In every cycle a fish rises near one of the regions, swims a straight line through it and sinks again. */
export function fishPath(seconds: number, index: number) {
  const period = fishPeriod(index);
  const time = seconds + FISH_STAGGER * index;
  const cycle = Math.floor(time / period);
  const progress = modulo(time, period) / period;
  const region = modulo(index + cycle, FISH_REGIONS.length);
  const [x, z] = FISH_REGIONS[region];
  const spread = modulo(13 * index + 7 * cycle, 11) / 11;
  const direction = 1.9 * index + 0.72 * cycle;
  const offset = (progress - 0.5) * (5 + 3 * spread);
  const presence = ease(progress / 0.12) * (1 - ease((progress - 0.82) / 0.18));
  return {
    x: x + Math.cos(direction) * offset,
    z: z + Math.sin(direction) * offset,
    y: -0.17 - 0.45 * (1 - presence),
    heading: Math.atan2(Math.sin(direction), -Math.cos(direction)),
    presence,
    region,
  };
}

/** A startled gull speeds up along its heading, climbs and beats its wings. */
export function birdFlight(seconds: number, speed: number) {
  const t = Math.max(0, seconds);
  const pace = Math.max(0.6, speed);
  const lift = ease(t / 0.35);
  return {
    distance: pace * t + 3.4 * t * t,
    climb: 1.5 * t * lift + 1.25 * t * t,
    flap: 4.2 + 11 * ease(t / 0.4),
    pitch: Math.atan2(1.5 + 2.5 * t, pace + 6.8 * t) * lift,
  };
}

const DIVE_CURVES = {
  fish: { time: 0.95, depth: 1.35, push: 2.4, pitch: 0.85 },
  whale: { time: 2.4, depth: 3.3, push: 3.4, pitch: 0.45 },
  nessie: { time: 2.1, depth: 2.9, push: 2.6, pitch: 0.5 },
  /** The kingdom's fish dart off and grow small instead. */
  kingdom: { time: 0.9, depth: 0, push: 8, pitch: 0 },
} as const;
export type Diver = keyof typeof DIVE_CURVES;

export const diveSeconds = (kind: Diver) => DIVE_CURVES[kind].time;

export function diveCurve(kind: Diver, seconds: number, speed: number) {
  const { time, depth, push, pitch } = DIVE_CURVES[kind];
  const t = Math.max(0, seconds);
  const part = clamp01(t / time);
  return {
    distance: Math.max(0.3, speed) * t + push * part * part,
    depth: depth * ease(part),
    pitch: pitch * ease(part / 0.4),
    scale: kind === 'kingdom' ? 1 - ease((part - 0.3) / 0.7) : 1,
  };
}
