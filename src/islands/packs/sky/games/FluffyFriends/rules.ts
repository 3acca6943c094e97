// The rules of the care for a fluffy friend: its tangles are brushed and its muddy patches washed, then it wears a bow,
// gets a treat and is cuddled.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';

export const NO_BOW = -1;

export interface FriendState extends RoundState {
  /** Which tangles and muddy patches are still left. */
  tangles: readonly boolean[];
  stains: readonly boolean[];
  bow: number;
  fed: boolean;
  cuddled: boolean;
}

export type FriendRole = 'tangle' | 'stain' | 'brush' | 'sponge' | 'bow' | 'food' | 'friend' | 'heart';

export const allClean = ({ tangles, stains }: FriendState): boolean =>
  ![...tangles, ...stains].includes(true);

export const friendRules: RoundRules<FriendState, FriendRole> = {
  goal: 3,

  begin: last => ({
    ...nextRound(last),
    tangles: [true, true, true],
    stains: [true, true],
    bow: NO_BOW,
    fed: false,
    cuddled: false,
  }),

  step(state, move) {
    const { bow, fed, cuddled } = state;
    const { number = 0, at = 0 } = move;
    if (cuddled) return state;
    switch (inWords(move)) {
      // A tap alone also cleans: the right tool comes by itself.
      case 'tangle':
      case 'brush to tangle':
        return clean(state, 'tangles', at);
      case 'stain':
      case 'sponge to stain':
        return clean(state, 'stains', at);
      case 'sponge to tangle':
      case 'brush to stain':
        return mistaken(state);
      case 'bow':
        return dress(state, at);
      case 'bow to friend':
        return dress(state, number);
      case 'food to friend':
        return bow !== NO_BOW && !fed ? { ...state, fed: true } : state;
      case 'friend':
      case 'heart':
        return fed ? { ...state, cuddled: true } : state;
      default:
        return state;
    }
  },

  undo: state => (state.bow === NO_BOW ? state : { ...state, bow: NO_BOW }),

  next(state) {
    const { tangles, stains, bow, fed, cuddled } = state;
    if (cuddled) return undefined;
    if (tangles.includes(true)) return { to: 'tangle', at: tangles.indexOf(true) };
    if (stains.includes(true)) return { to: 'stain', at: stains.indexOf(true) };
    if (bow === NO_BOW) return { bring: 'bow', to: 'friend' };
    return fed ? { to: 'heart' } : { bring: 'food', to: 'friend' };
  },

  finished: ({ cuddled }) => cuddled,
};

function clean(state: FriendState, spots: 'tangles' | 'stains', which: number): FriendState {
  const left = state[spots];
  return left[which] ? { ...state, [spots]: left.map((there, i) => there && i !== which) } : state;
}

const dress = (state: FriendState, bow: number): FriendState =>
  allClean(state) && bow !== state.bow ? { ...state, bow } : state;
