// Three apples are washed, loaded and pressed, and the juice is poured into two bottles up to their marks.

import { isIndexBelow } from '../../../../../core/savedRecord';
import { clamp01 } from '../../../../../world/kit/easing';
import { enter, type OrchardRules, reachGoal } from '../../rules/game';

export const CIDER = { wash: 0, load: 1, press: 2, pour: 3 } as const;

/** Indexes into the state's `values`: how far the press is, and how full the first bottle is. 0 to 2 are the apples. */
export const DONE = { pressed: 3, bottles: 4 } as const;

const BOTTLE_MARKS = [
  [0.9, 0.9],
  [0.6, 0.9],
] as const;
const BOTTLE_TOLERANCE = 0.05;
const APPLES = 3;

/** How full each bottle shall be. */
export const ciderBottleMarks = (round: number): readonly number[] => BOTTLE_MARKS[round % 2];

export const rules: OrchardRules = {
  step(state, { type, i, target, amount }) {
    const { phase, slots, values, round, step } = state;
    if (phase === CIDER.wash && type === 'scrub' && isIndexBelow(i, APPLES)) {
      values[i] = clamp01(values[i] + amount);
      if (values.slice(0, APPLES).every(clean => clean === 1)) enter(state, CIDER.load);
    } else if (phase === CIDER.load && type === 'drop' && isIndexBelow(i, APPLES) && target === 0) {
      slots[i] = 0;
      if (slots.every(place => place === 0)) enter(state, CIDER.press);
    } else if (phase === CIDER.press && type === 'press') {
      values[DONE.pressed] = clamp01(values[DONE.pressed] + amount);
      if (values[DONE.pressed] === 1) enter(state, CIDER.pour);
    } else if (phase === CIDER.pour && type === 'tap' && amount > 0) {
      const marks = ciderBottleMarks(round);
      const bottle = DONE.bottles + step;
      values[bottle] = Math.min(marks[step], values[bottle] + amount);
      if (values[bottle] >= marks[step] - BOTTLE_TOLERANCE) reachGoal(state, marks.length);
    }
  },

  next({ phase, slots, values }) {
    if (phase === CIDER.wash) return { type: 'scrub', i: values.findIndex(clean => clean < 1) };
    if (phase === CIDER.load) return { type: 'drop', i: slots.indexOf(-1), target: 0 };
    return { type: phase === CIDER.press ? 'press' : 'tap' };
  },

  earns: (before, after) => before.phase === CIDER.press && after.phase === CIDER.pour,
};
