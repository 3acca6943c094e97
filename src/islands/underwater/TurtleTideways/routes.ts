// Where the board's cells lie, and the way each turtle swims through them. Pure.

import { pathLength, stretchAt } from '../../../world/kit/paths';
import { TIDE_PATHS, tidePlan } from './plan';
import type { TideState } from './rules';

const { max, min } = Math;

export interface GroundPoint {
  x: number;
  z: number;
}

const CELL = 1.8;
/** From the middle of a cell to its edge. */
export const HALF_CELL = CELL / 2;
export const TURTLES = [0, 1, 2] as const;
const SPEED = 2;
/** Seconds between one turtle's start and the next one's. */
const HEAD_START = 0.5;
const QUEUE = { first: 1.4, gap: 1.5 };
/** How far the first turtle keeps from a piece that does not fit. */
const BEFORE_MISFIT = 0.85;
/** From the last cell to each turtle's place in the cove. */
export const REST: readonly GroundPoint[] = [
  { x: 0, z: -3.5 },
  { x: -1.45, z: -2.3 },
  { x: 1.45, z: -2.3 },
];

export const cellPosition = (cell: number): GroundPoint => ({
  x: ((cell % 3) - 1) * CELL,
  z: (Math.floor(cell / 3) - 1) * CELL,
});

export const shifted = ({ x, z }: GroundPoint, dx: number, dz: number): GroundPoint => ({
  x: x + dx,
  z: z + dz,
});

export function turtleRoute(round: number, turtle: number): GroundPoint[] {
  const cells = TIDE_PATHS[round % TIDE_PATHS.length].map(cellPosition);
  const { x, z } = REST[turtle];
  return [
    shifted(cells[0], 0, QUEUE.first + QUEUE.gap * turtle),
    ...cells,
    shifted(cells[cells.length - 1], x, z),
  ];
}

/** The point so far along a path; before its start and past its end the path goes straight on. */
export function pointAlong(path: readonly GroundPoint[], distance: number): GroundPoint {
  const { from, to, part } = stretchAt(path, distance);
  return shifted(from, (to.x - from.x) * part, (to.z - from.z) * part);
}

/** How far a turtle gets: home, or to its place in the queue before the piece that does not fit. */
export function travelLimit({ round, stopAt }: TideState, turtle: number): number {
  const route = turtleRoute(round, turtle);
  if (stopAt < 0) return pathLength(route);
  return max(0, pathLength(route.slice(0, stopAt + 2)) - BEFORE_MISFIT - QUEUE.gap * turtle);
}

export function travelled(state: TideState, turtle: number): number {
  if (state.phase === 'build') return 0;
  const limit = travelLimit(state, turtle);
  if (state.phase === 'arrived') return limit;
  return min(max(0, SPEED * (state.elapsed - HEAD_START * turtle)), limit);
}

/** Seconds until the last turtle has come as far as it can. */
export const swimSeconds = (state: TideState) =>
  max(...TURTLES.map(turtle => travelLimit(state, turtle) / SPEED + HEAD_START * turtle));

/** The middle of the water, from the near edge of the board as far as it flows. */
export function waterPath(round: number, flowing: number): GroundPoint[] {
  const plan = tidePlan(round);
  const cells = plan.slice(0, flowing).map(({ cell }) => cellPosition(cell));
  const start = shifted(cellPosition(plan[0].cell), 0, HALF_CELL);
  const through = flowing === plan.length ? [shifted(cells[flowing - 1], 0, -HALF_CELL)] : [];
  return [start, ...cells, ...through];
}
