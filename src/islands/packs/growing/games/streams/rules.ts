// The channel of the thirsty tree is opened, which shuts the others, and the pump waters the tree.

import { isIndexBelow } from '../../../../../core/savedRecord';
import { clamp01 } from '../../../../../world/kit/easing';
import { type OrchardRules, reachGoal } from '../../rules/game';

const THIRST = [
  [2, 0, 1],
  [1, 2, 0],
] as const;
const CHANNELS = 3;

/** The channel of the tree that is thirsty at each step. */
export const streamOrder = (round: number): readonly number[] => THIRST[round % 2];

export const rules: OrchardRules = {
  step(state, { type, i, amount }) {
    const { slots, values, round, step } = state;
    const isOpen = (channel: number) => slots[channel] === 1;
    if (type === 'gate' && isIndexBelow(i, CHANNELS)) {
      const opens = !isOpen(i);
      slots.forEach((_, channel) => {
        if (isOpen(channel)) slots[channel] = 0;
      });
      if (opens) slots[i] = 1;
    }
    const thirsty = streamOrder(round)[step];
    if (type !== 'pump' || !isOpen(thirsty)) return;
    values[thirsty] = clamp01(values[thirsty] + amount);
    if (values[thirsty] === 1) reachGoal(state, CHANNELS);
  },

  next({ round, step, slots }) {
    const i = streamOrder(round)[step];
    return slots[i] === 1 ? { type: 'pump' } : { type: 'gate', i };
  },

  earns: (before, after) => after.step > before.step,
};
