// Four ripe fruits are twisted off the tree, and each goes into the basket of its kind.

import { isIndexBelow } from '../../../../../core/savedRecord';
import { clamp01 } from '../../../../../world/kit/easing';
import { mistake, type OrchardRules, reachGoal } from '../../rules/game';

/** 0 is the basket for apples, 1 the one for pears. 2 means that the fruit is not ripe. */
const BASKETS = [
  [0, 1, 0, 1, 2, 2],
  [1, 0, 1, 0, 2, 2],
] as const;
const RIPE = 4;

/** The basket of each of the six fruits on the tree, which also tells what kind of fruit it is. */
export const harvestBaskets = (round: number): readonly number[] => BASKETS[round % 2];

export const rules: OrchardRules = {
  slots: 6,

  step(state, { type, i, target, amount }) {
    const { slots, values, round } = state;
    if (!isIndexBelow(i, RIPE) || slots[i] >= 0) return;
    if (type === 'twist') values[i] = clamp01(values[i] + amount);
    if (type !== 'drop' || values[i] < 1) return;
    if (target !== harvestBaskets(round)[i]) return mistake(state);
    slots[i] = target;
    reachGoal(state, RIPE);
  },

  next({ round, slots, values }) {
    const baskets = harvestBaskets(round);
    const i = slots.findIndex((basket, fruit) => basket < 0 && baskets[fruit] < 2);
    if (i < 0) return;
    return values[i] < 1 ? { type: 'twist', i } : { type: 'drop', i, target: baskets[i] };
  },
};
