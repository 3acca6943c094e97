// The rules of the ferry: three friends are awake and come along, the fourth sleeps. One branch of the river is
// blocked by a log, where the raft waits. A refused step returns the very state it was given.

import { put } from '../../../../habitat/put';
import type { HabitatRules } from '../../../../habitat/rules';
import { mistaken, type RoundState } from '../../../../rounds/rules';

export const FRIENDS = [0, 1, 2, 3] as const;
export const SEATS = [0, 1, 2] as const;
/** The left and the right branch of the river. */
export const BRANCHES = [0, 1] as const;

/** "wait": the raft has stopped before the log. */
type FerryPhase = 'board' | 'travel' | 'wait' | 'unload' | 'done';

/** What the child can touch. */
export type FerryThing =
  | readonly [kind: 'friend' | 'seat' | 'route', number: number]
  | readonly [kind: 'tiller' | 'launch' | 'again'];

export interface FerryState extends RoundState {
  /** The friend on each seat. */
  seats: readonly (number | null)[];
  route: number | null;
  phase: FerryPhase;
  /** The part of the way that the raft has come, from 0 to 1. */
  distance: number;
  /** Seconds since the raft has landed. */
  elapsed: number;
  /** How many friends are ashore. */
  unloaded: number;
}

const TRIP_SECONDS = 4.2;
/** The part of the way at which the raft stops before the log. */
const LOG_AT = 0.42;
/** The time between one friend's hop ashore and the next one's. */
export const HOP_SECONDS = 0.45;

export function newFerryState(round = 0): FerryState {
  return {
    round,
    seats: SEATS.map(() => null),
    route: null,
    phase: 'board',
    distance: 0,
    elapsed: 0,
    unloaded: 0,
    mistakes: 0,
  };
}

export const isSleepy = (friend: number, round: number) => (friend + round) % 4 === 3;

/** For each friend 1 when it is sleepy, else 0. */
export const ferryFamilies = (round: number) => FRIENDS.map(friend => Number(isSleepy(friend, round)));

export const blockedRoute = (round: number) => round % 2;
export const clearRoute = (round: number) => 1 - blockedRoute(round);

/** To bring the sleepy friend aboard is a mistake. */
export function boardFriend(state: FerryState, friend: number, seat: number): FerryState {
  const { phase, seats, round } = state;
  const known = FRIENDS.some(one => one === friend);
  if (phase !== 'board' || !known || seats[seat] !== null || seats.includes(friend)) return state;
  if (isSleepy(friend, round)) return mistaken(state);
  return { ...state, seats: put(seats, seat, friend) };
}

export function unseatFriend(state: FerryState, seat: number): FerryState {
  const taken = typeof state.seats[seat] === 'number';
  return state.phase === 'board' && taken ? { ...state, seats: put(state.seats, seat, null) } : state;
}

/** A raft that waits before the log sails on when the clear branch is chosen. */
export function chooseRoute(state: FerryState, route: number): FerryState {
  const { phase, round } = state;
  if ((phase !== 'board' && phase !== 'wait') || !BRANCHES.some(one => one === route)) return state;
  const freed = phase === 'wait' && route === clearRoute(round);
  return { ...state, route, phase: freed ? 'travel' : phase };
}

export function launchFerry(state: FerryState): FerryState {
  const { phase, route, seats } = state;
  if (phase !== 'board' || route === null || seats.includes(null)) return state;
  return { ...state, phase: 'travel', elapsed: 0 };
}

export function advanceFerry(state: FerryState, seconds: number): FerryState {
  if (seconds <= 0) return state;
  if (state.phase === 'travel') return sail(state, seconds);
  if (state.phase !== 'unload') return state;
  const elapsed = state.elapsed + seconds;
  const unloaded = Math.min(SEATS.length, Math.floor(elapsed / HOP_SECONDS));
  return { ...state, elapsed, unloaded, phase: unloaded === SEATS.length ? 'done' : 'unload' };
}

function sail(state: FerryState, seconds: number): FerryState {
  const blocked = state.route === blockedRoute(state.round);
  const goal = blocked ? LOG_AT : 1;
  const distance = Math.min(goal, state.distance + seconds / TRIP_SECONDS);
  if (distance < goal) return { ...state, distance };
  if (blocked) return mistaken({ ...state, distance, phase: 'wait' });
  return { ...state, distance, phase: 'unload' };
}

export const ferryRules: HabitatRules<FerryState, FerryThing> = {
  begin: last => newFerryState(last && last.round + 1),

  /**
   * A friend on the raft goes back ashore. Who is brought to it takes the free seat beside it. The tiller swings over to the
   * other branch.
   */
  step(state, { bring, to: [thing, number] }) {
    const { route, seats } = state;
    if (bring) {
      const seat = thing === 'friend' ? seats.indexOf(number) : thing === 'seat' ? number : -1;
      const free = typeof seats[seat] === 'number' ? seats.indexOf(null) : seat;
      return bring[0] === 'friend' ? boardFriend(state, bring[1], free) : state;
    }
    if (thing === 'friend') return unseatFriend(state, seats.indexOf(number));
    if (thing === 'seat') return unseatFriend(state, number);
    if (thing === 'route') return chooseRoute(state, number);
    if (thing === 'tiller') return chooseRoute(state, route === 0 ? 1 : 0);
    return thing === 'launch' ? launchFerry(state) : state;
  },

  advance: advanceFerry,

  next(state) {
    const { phase, seats, round, route } = state;
    const clear = clearRoute(round);
    if (phase === 'wait') return { to: ['route', clear] };
    if (phase !== 'board') return;
    const free = seats.indexOf(null);
    if (free < 0) return { to: route === clear ? ['launch'] : ['route', clear] };
    const ready = (friend: number) => !isSleepy(friend, round) && !seats.includes(friend);
    return { bring: ['friend', FRIENDS.find(ready)!], to: ['seat', free] };
  },

  /** Another friend, while this one sleeps. */
  missing(state, { bring, to: [place] }) {
    const sleeps = bring?.[0] === 'friend' && isSleepy(bring[1], state.round);
    return sleeps && place === 'seat' && state.phase === 'board' ? ferryRules.next(state) : undefined;
  },

  steps: ({ seats, unloaded }) => [...seats.map(friend => friend !== null), unloaded],
  /** Nothing stops the raft any more: it only has to arrive. */
  won: ({ phase, route, round }) => phase === 'unload' || (phase === 'travel' && route === clearRoute(round)),
  finished: ({ phase }) => phase === 'done',
};
