// The rules of the biscuit builders: three biscuits of any size, a roof and three sweets make a house, and then a
// friend moves in.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { stockOf } from '../../supplies';

const LAYERS = 3;
export const SWEETS = ['sweet-0', 'sweet-1', 'sweet-2'];
export const BISCUITS = stockOf('biscuit', 3);

interface BiscuitStack {
  /** The size of each biscuit, from the lowest layer up. */
  layers: readonly number[];
  /** Whether the top layer has its cream, which is put on by itself. */
  cream: boolean;
  roof: boolean;
}

export interface HouseState extends RoundState {
  stack: BiscuitStack;
  decorations: number;
  invited: boolean;
}

/** "house" stands for every part of the house, from its foundation up. */
export type HouseRole = 'biscuit' | 'house' | 'roof' | 'sweet' | 'friend';

export const sweetsLeft = ({ decorations }: HouseState): number => SWEETS.length - decorations;
export const isStacked = ({ stack }: HouseState): boolean => stack.layers.length === LAYERS;

export const houseRules: RoundRules<HouseState, HouseRole> = {
  goal: 2,

  begin: last => ({ ...nextRound(last), ...built([]), invited: false }),

  step(state, move) {
    const { stack, decorations, invited } = state;
    if (invited) return state;
    switch (inWords(move)) {
      case 'biscuit to house':
        return stackBiscuit(state, move.number);
      case 'roof to house':
        return isStacked(state) && !stack.roof ? { ...state, stack: { ...stack, roof: true } } : state;
      case 'sweet to house':
        return stack.roof && sweetsLeft(state) > 0 ? { ...state, decorations: decorations + 1 } : state;
      case 'friend':
        return sweetsLeft(state) === 0 ? { ...state, invited: true } : state;
      default:
        return state;
    }
  },

  /** Takes off the roof, else the top layer, and all sweets with it. */
  undo(state) {
    const { layers, roof } = state.stack;
    return layers.length === 0 ? state : { ...state, ...built(roof ? layers : layers.slice(0, -1)) };
  },

  next(state) {
    const { stack, invited } = state;
    if (invited) return undefined;
    if (!isStacked(state)) return { bring: 'biscuit', number: stack.layers.length, to: 'house' };
    if (!stack.roof) return { bring: 'roof', to: 'house' };
    return sweetsLeft(state) > 0 ? { bring: 'sweet', to: 'house' } : { to: 'friend' };
  },

  finished: ({ invited }) => invited,
};

/** A house of these layers, with neither a roof nor sweets. */
const built = (layers: readonly number[]) => ({
  stack: { layers, cream: layers.length > 0, roof: false },
  decorations: 0,
});

const stackBiscuit = (state: HouseState, size = 0): HouseState =>
  isStacked(state) ? mistaken(state) : { ...state, ...built([...state.stack.layers, size]) };
