// The rules of the balloon post: the parcel for the house with the sign goes into the basket, three pumps fill the
// balloon, and it finds its way by itself.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';

export const HOUSES = [0, 1, 2] as const;
export const PUMPS = 3;
export const NONE = -1;

export interface PostState extends RoundState {
  /** The house that waits for a parcel. Its parcel has the same number, and the same colour. */
  destination: number;
  /** The parcel in the basket, or `NONE`. */
  parcel: number;
  /** How often the child has pumped. */
  air: number;
  /** How far the flight is: `flying` from take-off on, `landed` once high in the air, `delivered` at the house. */
  flying: boolean;
  landed: boolean;
  delivered: boolean;
}

export type PostRole = 'parcel' | 'balloon' | 'pump' | 'house';

const EMPTY = { parcel: NONE, air: 0 };

/** Enough air also means that the parcel is aboard: the pump does nothing before. */
export const balloonReady = ({ air }: PostState): boolean => air === PUMPS;

export const postRules: RoundRules<PostState, PostRole> = {
  goal: 3,

  begin(last) {
    const next = nextRound(last);
    const waiting = { flying: false, landed: false, delivered: false };
    return { ...next, ...EMPTY, ...waiting, destination: next.round % HOUSES.length };
  },

  step(state, move) {
    const { parcel, air, flying } = state;
    if (flying) return state;
    switch (inWords(move)) {
      case 'parcel to balloon':
        return loadCargo(state, move.number);
      case 'pump':
        if (parcel === NONE) return mistaken(state);
        return air < PUMPS ? { ...state, air: air + 1 } : state;
      case 'balloon':
      case 'balloon to house':
        return balloonReady(state) ? { ...state, flying: true } : state;
      default:
        return state;
    }
  },

  arrive(state) {
    const { flying, landed, delivered } = state;
    if (!flying || delivered) return state;
    return landed ? { ...state, delivered: true } : { ...state, landed: true };
  },

  undo: state => (state.flying || state.parcel === NONE ? state : { ...state, ...EMPTY }),

  next(state) {
    const { destination, parcel, flying } = state;
    if (flying) return undefined;
    if (parcel === NONE) return { bring: 'parcel', number: destination, to: 'balloon' };
    return { to: balloonReady(state) ? 'balloon' : 'pump' };
  },

  finished: ({ delivered }) => delivered,
};

const loadCargo = (state: PostState, parcel = NONE): PostState =>
  parcel === state.destination ? { ...state, parcel } : mistaken(state);
