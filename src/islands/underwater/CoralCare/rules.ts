// The rules of the coral nursery. A refused step returns the very state it was given.

import { put } from '../../habitat/put';
import type { HabitatRules, ThingMove } from '../../habitat/rules';
import { mistaken, type RoundState } from '../../rounds/rules';

type CoralPhase = 'care' | 'welcome' | 'done';

export interface CoralState extends RoundState {
  /** The beds that are still littered. */
  debris: readonly number[];
  /** The kind of coral on each bed. */
  plants: readonly (number | null)[];
  fed: readonly boolean[];
  phase: CoralPhase;
  /** Seconds since the welcome began. */
  elapsed: number;
}

/** What the child can touch. Beds and litter are numbered by bed, pots by their kind of coral. */
export type CoralThing =
  readonly [kind: 'bed' | 'debris' | 'pot', number: number] | readonly [kind: 'basket' | 'food' | 'again'];

export const BEDS = [0, 1, 2] as const;
export const ARRIVAL_SECONDS = 1.6;

export function newCoralState(round = 0): CoralState {
  return {
    round,
    debris: [...BEDS],
    plants: BEDS.map(() => null),
    fed: BEDS.map(() => false),
    phase: 'care',
    elapsed: 0,
    mistakes: 0,
  };
}

export function clearCoralDebris(state: CoralState, bed: number): CoralState {
  if (state.phase !== 'care' || !state.debris.includes(bed)) return state;
  return { ...state, debris: state.debris.filter(littered => littered !== bed) };
}

/** To plant on a littered bed is a mistake. */
export function plantCoral(state: CoralState, bed: number, kind: number): CoralState {
  if (state.phase !== 'care' || state.plants[bed] !== null) return state;
  if (state.debris.includes(bed)) return mistaken(state);
  return { ...state, plants: put(state.plants, bed, kind) };
}

export function feedCoral(state: CoralState, bed: number): CoralState {
  const planted = typeof state.plants[bed] === 'number';
  if (state.phase !== 'care' || !planted || state.fed[bed]) return state;
  const fed = put(state.fed, bed, true);
  return { ...state, fed, elapsed: 0, phase: fed.every(Boolean) ? 'welcome' : 'care' };
}

/** What a bed needs next, until its coral is fed. */
function careFor({ debris, plants, fed, round }: CoralState, bed: number): ThingMove<CoralThing> | undefined {
  if (debris.includes(bed)) return { bring: ['debris', bed], to: ['basket'] };
  if (plants[bed] === null) return { bring: ['pot', (round + bed) % 3], to: ['bed', bed] };
  return fed[bed] ? undefined : { bring: ['food'], to: ['bed', bed] };
}

/** The kind of creature that moves into a bed: a fish, a crab or a seahorse. */
export const residentOf = ({ round }: CoralState, bed: number) => (bed + round) % 3;

export const coralRules: HabitatRules<CoralState, CoralThing> = {
  begin: last => newCoralState(last && last.round + 1),

  step(state, { bring, to: [place, bed] }) {
    if (bring?.[0] === 'debris' && place === 'basket') return clearCoralDebris(state, bring[1]);
    if (bring?.[0] === 'pot' && place === 'bed') return plantCoral(state, bed, bring[1]);
    return bring?.[0] === 'food' && place === 'bed' ? feedCoral(state, bed) : state;
  },

  /** Time only matters while the last resident arrives. */
  advance(state, seconds) {
    if (state.phase !== 'welcome') return state;
    const elapsed = state.elapsed + seconds;
    return { ...state, elapsed, phase: elapsed >= ARRIVAL_SECONDS ? 'done' : 'welcome' };
  },

  next(state) {
    const { phase, debris, plants, fed } = state;
    if (phase !== 'care') return;
    const bare = plants.indexOf(null);
    return careFor(state, debris[0] ?? (bare >= 0 ? bare : fed.indexOf(false)));
  },
  missing(state, { bring, to: [place, bed] }) {
    if (state.phase === 'care' && place === 'bed' && bring?.[0] !== 'debris') return careFor(state, bed);
  },

  steps: ({ debris, plants, fed }) => [
    BEDS.length - debris.length,
    ...plants.map(plant => plant !== null),
    ...fed,
  ],
  won: ({ phase }) => phase !== 'care',
  finished: ({ phase }) => phase === 'done',
};
