// The bee carries pollen from a flower to the other one of its colour.

import { isIndexBelow } from '../../../../../core/savedRecord';
import { mistake, type OrchardRules, reachGoal } from '../../rules/game';

const POLLEN = [
  [0, 1, 0, 1],
  [1, 0, 1, 0],
] as const;
const FLOWERS = 4;

/** Indexes into the state's `values`: the flower that the bee is at, and whether it has flown at all. */
export const BEE = { at: 6, hasFlown: 7 } as const;

/** The colour of each open flower. */
export const pollenPairs = (round: number): readonly number[] => POLLEN[round % 2];

export const rules: OrchardRules = {
  slots: FLOWERS,

  step(state, { type, target }) {
    const { slots, values, round, pollen, origin } = state;
    if (type !== 'drop' || !isIndexBelow(target, FLOWERS)) return;
    if (slots[target] === 1 || target === origin) return;
    const colour = pollenPairs(round)[target];
    if (pollen >= 0 && pollen !== colour) return mistake(state);
    values[BEE.at] = target;
    values[BEE.hasFlown] = 1;
    if (pollen < 0) {
      state.pollen = colour;
      state.origin = target;
      return;
    }
    slots[target] = slots[origin] = 1;
    state.pollen = state.origin = -1;
    reachGoal(state, FLOWERS / 2);
  },

  next({ round, slots, pollen, origin }) {
    const colours = pollenPairs(round);
    const suits = (flower: number) => pollen < 0 || (flower !== origin && colours[flower] === pollen);
    const target = slots.findIndex((pollinated, flower) => pollinated !== 1 && suits(flower));
    return target < 0 ? undefined : { type: 'drop', i: 0, target };
  },

  earns: (before, after) => after.step > before.step,
};
