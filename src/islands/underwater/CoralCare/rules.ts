// The rules of the coral nursery. A refused step returns the very state it was given.

import type { NextStep } from '../../habitat/NextStep';
import { put } from '../../habitat/put';

export type CoralPhase = 'care' | 'welcome' | 'done';

export interface CoralState {
  round: number;
  /** The beds that are still littered. */
  debris: readonly number[];
  /** The kind of coral on each bed. */
  plants: readonly (number | null)[];
  fed: readonly boolean[];
  phase: CoralPhase;
  /** Seconds of the welcome. */
  elapsed: number;
  mistakes: number;
}

export const BEDS = [0, 1, 2] as const;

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

/** A littered bed takes no coral: that is a mistake. */
export function plantCoral(state: CoralState, bed: number, kind: number): CoralState {
  if (state.phase !== 'care' || state.plants[bed] !== null) return state;
  if (state.debris.includes(bed)) return { ...state, mistakes: state.mistakes + 1 };
  return { ...state, plants: put(state.plants, bed, kind) };
}

export function feedCoral(state: CoralState, bed: number): CoralState {
  const planted = typeof state.plants[bed] === 'number';
  if (state.phase !== 'care' || !planted || state.fed[bed]) return state;
  const fed = put(state.fed, bed, true);
  return { ...state, fed, elapsed: 0, phase: fed.every(Boolean) ? 'welcome' : 'care' };
}

/** A fish, a crab or a seahorse moves in. */
export const residentOf = ({ round }: CoralState, bed: number) => (bed + round) % 3;

/** The control to which a chosen thing can go now, or nothing. */
export function coralGoal({ debris, plants, fed }: CoralState, chosen: string): string {
  if (chosen.startsWith('debris')) return 'basket';
  const hungry = (bed: number) => plants[bed] !== null && !fed[bed];
  const bare = (bed: number) => plants[bed] === null && !debris.includes(bed);
  const bed = BEDS.find(chosen === 'food' ? hungry : bare);
  return bed === undefined ? '' : `bed-${bed}`;
}

export function coralHint({ phase, debris, plants, fed, round }: CoralState): NextStep | null {
  if (phase === 'done') return { from: 'again' };
  if (phase === 'welcome') return null;
  if (debris.length > 0) return { from: `debris-${debris[0]}`, to: 'basket' };
  const bare = plants.indexOf(null);
  if (bare >= 0) return { from: `pot-${(round + bare) % 3}`, to: `bed-${bare}` };
  const hungry = fed.indexOf(false);
  return hungry >= 0 ? { from: 'food', to: `bed-${hungry}` } : null;
}
