// The rules of the coral nursery. A refused step returns the very state it was given.

import { answerOf } from '../../../activities/hand/answer';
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

/** What the child can touch; litter is counted by its bed, a pot by the kind of its coral. */
export type CoralThing =
  readonly [kind: 'bed' | 'debris' | 'pot', number: number] | readonly [kind: 'basket' | 'food' | 'again'];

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

export function bringCoral(state: CoralState, thing: CoralThing, place: CoralThing): CoralState {
  if (thing[0] === 'debris' && place[0] === 'basket') return clearCoralDebris(state, thing[1]);
  if (thing[0] === 'pot' && place[0] === 'bed') return plantCoral(state, place[1], thing[1]);
  if (thing[0] === 'food' && place[0] === 'bed') return feedCoral(state, place[1]);
  return state;
}

const PLACES: readonly CoralThing[] = [['basket'], ...BEDS.map(bed => ['bed', bed] as const)];

/** A chosen thing is shown where it can go, if it can go anywhere. */
export function coralHint(state: CoralState, chosen?: CoralThing): NextStep | null {
  const goal = chosen && PLACES.find(place => answerOf(state, bringCoral(state, chosen, place)) === 'right');
  if (goal) return { from: goal.join('-') };
  const { phase, debris, plants, fed, round } = state;
  if (phase === 'done') return { from: 'again' };
  if (phase === 'welcome') return null;
  if (debris.length > 0) return { from: `debris-${debris[0]}`, to: 'basket' };
  const bare = plants.indexOf(null);
  if (bare >= 0) return { from: `pot-${(round + bare) % 3}`, to: `bed-${bare}` };
  const hungry = fed.indexOf(false);
  return hungry >= 0 ? { from: 'food', to: `bed-${hungry}` } : null;
}
