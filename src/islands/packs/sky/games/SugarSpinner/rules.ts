// The rules of the sugar spinner: two sugars go into the machine as the friend wishes, the wheel spins them to floss,
// and a stick and a bow make a treat of it.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { stockOf, wantsMore } from '../../supplies';

export const SUGARS = [0, 1, 2, 3, 4] as const;
export const STOCK = stockOf('sugar', 2);
/** How many turns of the wheel spin the sugar to floss. */
const SPINS = 4;
/** The two sugars that the friend wishes, round by round. */
const RECIPES = [
  [0, 1],
  [2, 3],
  [1, 4],
] as const;

export interface SpinnerState extends RoundState {
  recipe: readonly number[];
  /** The sugars in the machine, in the order in which they came. */
  colors: readonly number[];
  turns: number;
  /** Whether the floss is on its stick, and so has become a treat. */
  wrapped: boolean;
  decorated: boolean;
  served: boolean;
}

export type SpinnerRole = 'sugar' | 'spinner' | 'crank' | 'stick' | 'treat' | 'bow';

const EMPTY = { colors: [], turns: 0, wrapped: false, decorated: false };

/** Counting is enough, since only the wished sugars ever get into the machine. */
const isPoured = ({ colors, recipe }: SpinnerState): boolean => colors.length === recipe.length;

export const treatSpun = (state: SpinnerState): boolean => isPoured(state) && state.turns >= SPINS;

export const spinnerRules: RoundRules<SpinnerState, SpinnerRole> = {
  goal: 3,

  begin(last) {
    const next = nextRound(last);
    return { ...next, ...EMPTY, recipe: RECIPES[next.round % RECIPES.length], served: false };
  },

  step(state, move) {
    const { turns, wrapped, decorated, served } = state;
    if (served) return state;
    switch (inWords(move)) {
      case 'sugar to spinner':
        return acceptPiece(state, move.number ?? 0);
      case 'crank':
        return isPoured(state) && turns < SPINS ? { ...state, turns: turns + 1 } : state;
      case 'stick to spinner':
        return treatSpun(state) && !wrapped ? { ...state, wrapped: true } : state;
      case 'bow':
      case 'bow to treat':
        return wrapped && !decorated ? { ...state, decorated: true } : state;
      case 'treat':
        return decorated ? { ...state, served: true } : state;
      default:
        return state;
    }
  },

  undo: state => (state.colors.length > 0 ? { ...state, ...EMPTY } : state),

  next(state) {
    const { colors, recipe, wrapped, decorated, served } = state;
    const wanted = recipe.find(sugar => wantsMore(colors, recipe, sugar));
    if (served) return undefined;
    if (wanted !== undefined) return { bring: 'sugar', number: wanted, to: 'spinner' };
    if (!treatSpun(state)) return { to: 'crank' };
    if (!wrapped) return { bring: 'stick', to: 'spinner' };
    return decorated ? { to: 'treat' } : { bring: 'bow', to: 'treat' };
  },

  finished: ({ served }) => served,
};

function acceptPiece(state: SpinnerState, sugar: number): SpinnerState {
  const { colors, recipe } = state;
  if (isPoured(state) || STOCK.left(colors, sugar).length === 0) return state;
  return wantsMore(colors, recipe, sugar) ? { ...state, colors: [...colors, sugar] } : mistaken(state);
}
