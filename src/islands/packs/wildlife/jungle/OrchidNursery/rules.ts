// The rules of the nursery: each of three pots is planted, shaded and misted, visited by the butterfly, and its bloom
// grows until it can be picked. A refused step returns the very state it was given; a wrong one is a mistake.

import { put } from '../../../../habitat/put';
import type { HabitatRules, ThingMove } from '../../../../habitat/rules';
import { mistaken, type RoundState } from '../../../../rounds/rules';

export const POTS = [0, 1, 2] as const;
/** The moisture that a plant needs. */
export const MISTED = 0.7;
/** The moisture that the can brings when a tap or a drop sends it to a pot. */
const SHOWER = 0.8;
const GROWING_SECONDS = 1.2;

export interface OrchidState extends RoundState {
  /** The kind of orchid in each pot. */
  plants: readonly (number | null)[];
  /** By kind of orchid: whether its seedling is still on the bench. */
  stock: readonly boolean[];
  /** By pot, as all that follows: whether its leaf is lowered over it. */
  shade: readonly boolean[];
  /** From dry 0 to wet 1. */
  moisture: readonly number[];
  pollinated: readonly boolean[];
  /** From bud 0 to bloom 1. */
  growth: readonly number[];
  harvested: readonly boolean[];
  done: boolean;
}

type OrchidAction =
  { type: 'plant'; pot: number; kind: number } | { type: 'shade' | 'pollinate' | 'harvest'; pot: number };

/** What the child can touch. "plant" is a seedling, counted by its kind; the others by their pot. */
export type NurseryThing =
  | readonly [kind: 'pot' | 'bloom' | 'shade' | 'plant', number: number]
  | readonly [kind: 'mist' | 'butterfly' | 'basket' | 'again'];

export function newOrchidState(round = 0): OrchidState {
  return {
    round,
    plants: POTS.map(() => null),
    stock: POTS.map(() => true),
    shade: POTS.map(() => false),
    moisture: POTS.map(() => 0),
    pollinated: POTS.map(() => false),
    growth: POTS.map(() => 0),
    harvested: POTS.map(() => false),
    mistakes: 0,
    done: false,
  };
}

export function applyOrchidAction(state: OrchidState, action: OrchidAction): OrchidState {
  const { pot } = action;
  const plant = state.plants[pot];
  if (state.done || plant === undefined) return state;
  switch (action.type) {
    case 'plant': {
      const { kind } = action;
      if (plant !== null || !state.stock[kind]) return state;
      return { ...state, plants: put(state.plants, pot, kind), stock: put(state.stock, kind, false) };
    }
    case 'shade':
      return plant === null ? state : { ...state, shade: put(state.shade, pot, !state.shade[pot]) };
    case 'pollinate':
      if (plant === null || !state.shade[pot] || state.moisture[pot] < MISTED) return mistaken(state);
      return { ...state, pollinated: put(state.pollinated, pot, true) };
    case 'harvest': {
      if (state.growth[pot] < 1 || state.harvested[pot]) return mistaken(state);
      const harvested = put(state.harvested, pot, true);
      return { ...state, harvested, done: harvested.every(Boolean) };
    }
  }
}

export function mistOrchid(state: OrchidState, pot: number, amount: number): OrchidState {
  const planted = typeof state.plants[pot] === 'number';
  if (state.done || !planted || amount <= 0) return state;
  return { ...state, moisture: put(state.moisture, pot, Math.min(1, state.moisture[pot] + amount)) };
}

/** Plants that the butterfly has visited grow while they are in the shade. */
export function growOrchids(state: OrchidState, seconds: number): OrchidState {
  const grows = (pot: number) => state.pollinated[pot] && state.shade[pot] && state.growth[pot] < 1;
  if (seconds <= 0 || state.done || !POTS.some(grows)) return state;
  const growth = state.growth.map((grown, pot) =>
    grows(pot) ? Math.min(1, grown + seconds / GROWING_SECONDS) : grown,
  );
  return { ...state, growth };
}

type OrchidTask = 'plant' | 'shade' | 'mist' | 'pollinate' | 'wait' | 'harvest';

/** What the first pot that is not picked yet needs next. */
export function nextTask(state: OrchidState): { pot: number; task: OrchidTask } | null {
  const pot = state.harvested.indexOf(false);
  return pot < 0 ? null : { pot, task: taskOf(state, pot) };
}

function taskOf({ plants, shade, moisture, pollinated, growth }: OrchidState, pot: number): OrchidTask {
  if (plants[pot] === null) return 'plant';
  if (!shade[pot]) return 'shade';
  if (moisture[pot] < MISTED) return 'mist';
  if (!pollinated[pot]) return 'pollinate';
  return growth[pot] < 1 ? 'wait' : 'harvest';
}

/** The move that brings a pot on. None while its bloom grows by itself. */
function careFor(state: OrchidState, pot: number): ThingMove<NurseryThing> | undefined {
  const task = taskOf(state, pot);
  if (task === 'wait') return;
  const steps: Record<typeof task, ThingMove<NurseryThing>> = {
    plant: { bring: ['plant', state.stock.indexOf(true)], to: ['pot', pot] },
    shade: { to: ['shade', pot] },
    mist: { bring: ['mist'], to: ['pot', pot], gesture: 'scrub' },
    pollinate: { bring: ['butterfly'], to: ['bloom', pot] },
    harvest: { bring: ['bloom', pot], to: ['basket'] },
  };
  return steps[task];
}

export const orchidRules: HabitatRules<OrchidState, NurseryThing> = {
  begin: last => newOrchidState(last && last.round + 1),

  step(state, { bring, to: [place, pot] }) {
    if (!bring) {
      // "Tap to shade the plant" also means the plant in its pot, until it has grown. Only the leaf itself is raised again.
      const isPlant = place === 'pot' || place === 'bloom';
      const shades = place === 'shade' || (isPlant && !state.shade[pot] && state.growth[pot] < 1);
      return shades && !state.harvested[pot] ? applyOrchidAction(state, { type: 'shade', pot }) : state;
    }
    const [kind, index] = bring;
    // Picked blooms lie in the basket.
    const isBasket = place === 'basket' || (place === 'bloom' && state.harvested[pot]);
    if (kind === 'bloom' && isBasket) return applyOrchidAction(state, { type: 'harvest', pot: index });
    if ((place !== 'pot' && place !== 'bloom') || state.harvested[pot]) return state;
    if (kind === 'plant') return applyOrchidAction(state, { type: 'plant', pot, kind: index });
    if (kind === 'butterfly' && !state.pollinated[pot])
      return applyOrchidAction(state, { type: 'pollinate', pot });
    return kind === 'mist' && state.moisture[pot] < 1 ? mistOrchid(state, pot, SHOWER) : state;
  },

  advance: growOrchids,

  next(state) {
    const hint = nextTask(state);
    return hint ? careFor(state, hint.pot) : undefined;
  },

  /** A seedling belongs into a pot, not into the basket, and is planted before any tool helps it. A bud needs its own pot's care. */
  missing(state, { bring, to }) {
    const free: NurseryThing = ['pot', state.plants.indexOf(null)];
    if (bring?.[0] === 'plant' && to[0] === 'basket') return { bring, to: free };
    if (bring && bring[0] !== 'plant' && to[0] === 'plant') return { bring: to, to: free };
    const [place, pot] = bring?.[0] === 'bloom' ? bring : to;
    const isPot = place === 'pot' || place === 'bloom' || place === 'shade';
    if (isPot && bring?.[0] !== 'plant' && !state.harvested[pot]) return careFor(state, pot);
  },

  steps: ({ plants, moisture, pollinated, harvested }) => [
    ...plants.map(plant => plant !== null),
    ...moisture.map(Math.floor),
    ...pollinated,
    ...harvested,
  ],
  finished: ({ done }) => done,
};
