// The rules of the bridge: each gap takes the plank of its own length, one knock fastens a plank, and the monkey walks
// as far as the bridge is safe. A refused step returns the very state it was given.

import { put } from '../../../../habitat/put';
import type { HabitatRules } from '../../../../habitat/rules';
import { mistaken, type RoundState } from '../../../../rounds/rules';

/** From the near bank to the far one. */
export const GAPS = [0, 1, 2] as const;
/** The left and the right end of a plank. */
export const ENDS = [0, 1] as const;

/** "wait": the monkey stands before a gap that is still open. */
type BridgePhase = 'build' | 'cross' | 'wait' | 'done';

export interface BridgeState extends RoundState {
  /** The plank in each gap. */
  planks: readonly (number | null)[];
  /** Whether each end of the plank in each gap is pegged. */
  fastened: readonly (readonly boolean[])[];
  phase: BridgePhase;
  /** How far the monkey has walked, in steps from gap to gap. */
  distance: number;
  /** The gap at which the present walk ends, or `FAR_BANK`. */
  stop: number;
}

/** What the child can touch. "fasten" is a peg, and "guide" the banana that calls the monkey. */
export type BridgeThing =
  | readonly [kind: 'plank' | 'gap', number: number]
  | readonly [kind: 'fasten', gap: number, end: number]
  | readonly [kind: 'mallet' | 'guide' | 'again'];

export const FAR_BANK = GAPS.length;
/** In steps from gap to gap. */
const WALK = { whole: 3.4, beforeGap: 0.15, perSecond: 0.72 };
const LAYOUTS = [
  [1, 2, 3],
  [3, 1, 2],
  [2, 3, 1],
] as const;

export function newBridgeState(round = 0): BridgeState {
  return {
    round,
    planks: GAPS.map(() => null),
    fastened: GAPS.map(() => ENDS.map(() => false)),
    phase: 'build',
    distance: 0,
    stop: 0,
    mistakes: 0,
  };
}

/** The size, 1 to 3, that each gap of a round needs. */
export const bridgeGapSizes = (round: number): readonly number[] => LAYOUTS[round % LAYOUTS.length];

export const plankSize = (plank: number) => plank + 1;

export const canBuild = ({ phase }: BridgeState) => phase === 'build' || phase === 'wait';

export function layPlank(state: BridgeState, gap: number, plank: number): BridgeState {
  const { planks, round } = state;
  const known = GAPS.some(one => one === plank);
  if (!canBuild(state) || planks[gap] !== null || !known || planks.includes(plank)) return state;
  if (plankSize(plank) !== bridgeGapSizes(round)[gap]) return mistaken(state);
  return { ...state, planks: put(planks, gap, plank) };
}

export function fastenPlankEnd(state: BridgeState, gap: number, end: number): BridgeState {
  const { planks, fastened } = state;
  const laid = typeof planks[gap] === 'number';
  if (!canBuild(state) || !laid || fastened[gap][end] !== false) return state;
  return { ...state, fastened: put(fastened, gap, put(fastened[gap], end, true)) };
}

/** One knock is enough for both ends. */
const fastenPlank = (state: BridgeState, gap: number): BridgeState =>
  ENDS.reduce((before, end) => fastenPlankEnd(before, gap, end), state);

/** The first gap without a fastened plank, or -1. */
const firstOpenPlank = ({ fastened }: BridgeState) => fastened.findIndex(ends => !ends.every(Boolean));

/** To call the monkey while a gap is open is a mistake. */
export function callMonkey(state: BridgeState): BridgeState {
  if (!canBuild(state)) return state;
  const open = firstOpenPlank(state);
  if (open < 0) return { ...state, phase: 'cross', stop: FAR_BANK };
  return mistaken({ ...state, phase: 'cross', stop: open });
}

export const walkEnd = (stop: number) => (stop === FAR_BANK ? WALK.whole : stop + WALK.beforeGap);

export function advanceBridge(state: BridgeState, seconds: number): BridgeState {
  if (state.phase !== 'cross' || seconds <= 0) return state;
  const end = walkEnd(state.stop);
  const distance = Math.min(end, state.distance + WALK.perSecond * seconds);
  if (distance < end) return { ...state, distance };
  return { ...state, distance, phase: state.stop === FAR_BANK ? 'done' : 'wait' };
}

export const bridgeRules: HabitatRules<BridgeState, BridgeThing> = {
  begin: last => newBridgeState(last && last.round + 1),

  /** The mallet may as well hit the plank itself. A bare finger must not: patting on a gap would fasten what it has just laid. */
  step(state, { bring, to: [place, number] }) {
    if (place === 'gap' && bring?.[0] === 'plank') return layPlank(state, number, bring[1]);
    if (place === 'fasten' && (!bring || bring[0] === 'mallet')) return fastenPlank(state, number);
    if (place === 'plank' && bring?.[0] === 'mallet') return fastenPlank(state, state.planks.indexOf(number));
    return place === 'guide' && !bring ? callMonkey(state) : state;
  },

  advance: advanceBridge,

  next(state) {
    const { phase, planks, fastened, round } = state;
    if (phase === 'done' || phase === 'cross') return;
    const open = firstOpenPlank(state);
    if (open < 0) return { to: ['guide'] };
    if (planks[open] !== null) return { to: ['fasten', open, fastened[open].indexOf(false)] };
    return { bring: ['plank', bridgeGapSizes(round)[open] - 1], to: ['gap', open] };
  },

  /** The gap for a plank that was tried in another one, or the plank for an empty gap. */
  missing(state, { bring, to: [place, gap] }) {
    if (place !== 'gap' || !canBuild(state) || state.planks[gap] !== null) return;
    const sizes = bridgeGapSizes(state.round);
    if (bring?.[0] === 'plank') return { bring, to: ['gap', sizes.indexOf(plankSize(bring[1]))] };
    return { bring: ['plank', sizes[gap] - 1], to: ['gap', gap] };
  },

  steps: ({ planks, fastened }) => [...planks.map(plank => plank !== null), ...fastened.flat()],
  /** The monkey is on its way, and no gap stops it. */
  won: ({ phase, stop }) => phase === 'cross' && stop === FAR_BANK,
  finished: ({ phase }) => phase === 'done',
};
