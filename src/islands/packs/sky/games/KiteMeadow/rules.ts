// The rules of the kite meadow: two bows on the kite's tail, two turns of the string, and it flies from ring to ring.
// No move is wrong, some come too early.

import { inWords, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';

export const LOOPS = 5;
const BOWS = 2;
const STRING_TURNS = 2;

export interface KiteState extends RoundState {
  /** Bows on the kite's tail. */
  tail: number;
  /** How often the spool has been turned since the kite was last on the ground. */
  lift: number;
  /** Rings flown through: `ring` counts those of this round, `loops` those of this flight. */
  ring: number;
  loops: number;
  flying: boolean;
}

/** "tail" is the bow that is tied on next. */
export type KiteRole = 'kite' | 'tail' | 'spool' | 'ring';

export const kiteReady = ({ tail, lift }: KiteState): boolean => tail >= BOWS && lift >= STRING_TURNS;

const ON_THE_GROUND = { lift: 0, loops: 0, flying: false };

export const kiteRules: RoundRules<KiteState, KiteRole> = {
  goal: 1,

  begin: last => ({ ...nextRound(last), ...ON_THE_GROUND, tail: 0, ring: 0 }),

  step(state, move) {
    const { tail, lift, ring, loops, flying } = state;
    switch (inWords(move)) {
      case 'tail to kite':
        return tail < BOWS ? { ...state, tail: tail + 1 } : state;
      case 'spool':
        return lift < STRING_TURNS ? { ...state, lift: lift + 1 } : state;
      case 'kite':
        return kiteReady(state) && !flying ? { ...state, flying: true } : state;
      case 'ring':
      case 'kite to ring':
        return flying ? { ...state, ring: ring + 1, loops: loops + 1 } : state;
      default:
        return state;
    }
  },

  undo: state => (state.lift > 0 ? { ...state, ...ON_THE_GROUND } : state),

  next({ tail, lift, flying }) {
    if (flying) return { bring: 'kite', to: 'ring' };
    if (tail < BOWS) return { bring: 'tail', to: 'kite' };
    return { to: lift < STRING_TURNS ? 'spool' : 'kite' };
  },

  finished: ({ ring }) => ring >= LOOPS,
};
