// A hole is dug, the seed that the tag shows is planted, covered and watered, and the sapling is tied to its stake.

import { isIndexBelow } from '../../../../../core/savedRecord';
import { clamp01 } from '../../../../../world/kit/easing';
import { enter, mistake, type OrchardRules } from '../../rules/game';

export const NURSERY = { dig: 0, plant: 1, cover: 2, water: 3, tie: 4, grown: 5 } as const;

/** Indexes into the state's `values`: how far the digging, the covering and the watering are. */
export const POT = { dug: 0, covered: 1, watered: 2 } as const;

const SEEDS = 3;
const ENOUGH_WATER = 0.85;

/** The seed that the pot's leaf tag shows. */
export const nurserySeed = (round: number): number => round % SEEDS;

export const rules: OrchardRules = {
  step(state, { type, i, target, amount }) {
    const { phase, slots, values, round } = state;
    if (phase === NURSERY.dig && type === 'dig') {
      values[POT.dug] = clamp01(values[POT.dug] + amount);
      if (values[POT.dug] === 1) enter(state, NURSERY.plant);
    } else if (phase === NURSERY.plant && type === 'drop' && isIndexBelow(i, SEEDS) && target === 0) {
      if (i !== nurserySeed(round)) return mistake(state);
      slots[0] = i;
      enter(state, NURSERY.cover);
    } else if (phase === NURSERY.cover && type === 'cover') {
      values[POT.covered] = clamp01(values[POT.covered] + amount);
      if (values[POT.covered] === 1) enter(state, NURSERY.water);
    } else if (phase === NURSERY.water && type === 'water') {
      values[POT.watered] = clamp01(values[POT.watered] + amount);
      if (values[POT.watered] >= ENOUGH_WATER) enter(state, NURSERY.tie);
    } else if (phase === NURSERY.tie && type === 'stake') {
      enter(state, NURSERY.grown);
      state.done = true;
    }
  },

  next({ phase, round }) {
    if (phase === NURSERY.plant) return { type: 'drop', i: nurserySeed(round), target: 0 };
    const work = { [NURSERY.dig]: 'dig', [NURSERY.cover]: 'cover', [NURSERY.water]: 'water' } as const;
    return { type: work[phase as keyof typeof work] ?? 'stake' };
  },

  earns: (before, after) => before.phase === NURSERY.water && after.phase === NURSERY.tie,
};
