// The cart is loaded with the fruit that its places show, drives past two forks to the market, and stops there.

import { isIndexBelow } from '../../../../../core/savedRecord';
import { enter, mistake, type OrchardRules } from '../../rules/game';

export const MARKET = { load: 0, steer: 1, brake: 2, sold: 3 } as const;

const CART_LOADS = [
  [0, 1, 0],
  [1, 0, 1],
] as const;
const TURNS = [
  [0, 1],
  [1, 0],
] as const;
const PLACES = 3;

/** The fruit wanted at each place of the cart. */
export const marketFruit = (round: number): readonly number[] => CART_LOADS[round % 2];

/**
 * The turn to take at each fork: 0 is left, towards the sign with the apple, 1 right, towards the one with the pear.
 */
export const marketTurns = (round: number): readonly number[] => TURNS[round % 2];

export const rules: OrchardRules = {
  step(state, { type, i, target }) {
    const { phase, slots, round, step } = state;
    if (phase === MARKET.load && type === 'drop' && isIndexBelow(i, 2) && isIndexBelow(target, PLACES)) {
      if (slots[target] >= 0) return;
      if (i !== marketFruit(round)[target]) return mistake(state);
      slots[target] = i;
      if (slots.every(fruit => fruit >= 0)) enter(state, MARKET.steer);
    } else if (phase === MARKET.load && type === 'unload' && isIndexBelow(i, PLACES)) {
      slots[i] = -1;
    } else if (phase === MARKET.steer && type === 'steer' && isIndexBelow(i, 2)) {
      const turns = marketTurns(round);
      if (i !== turns[step]) return mistake(state);
      state.step++;
      if (state.step === turns.length) state.phase = MARKET.brake;
    } else if (phase === MARKET.brake && type === 'brake') {
      state.phase = MARKET.sold;
      state.done = true;
    }
  },

  next({ phase, round, step, slots }) {
    if (phase === MARKET.steer) return { type: 'steer', i: marketTurns(round)[step] };
    if (phase === MARKET.brake) return { type: 'brake' };
    const target = slots.indexOf(-1);
    return { type: 'drop', i: marketFruit(round)[target], target };
  },

  /** Every turn earns a show, even a wrong one, since the cart drives off all the same. */
  earns: before => before.phase === MARKET.steer,
};
