import { harvestBaskets, marketFruit, marketTurns, nurserySeed, pollenPairs, streamOrder } from './rounds';
import { CIDER, MARKET, NURSERY, type OrchardAction, type OrchardKind, type OrchardState } from './steps';

type Hint = OrchardAction | undefined;

/** The next useful move, out of every state; progress moves come without an amount. */
export function orchardHint(state: OrchardState): Hint {
  return state.done ? { type: 'again' } : HINTS[state.kind](state);
}

const HINTS: Readonly<Record<OrchardKind, (state: OrchardState) => Hint>> = {
  harvest({ round, slots, values }) {
    const baskets = harvestBaskets(round);
    const i = slots.findIndex((basket, fruit) => basket < 0 && baskets[fruit] < 2);
    if (i < 0) return;
    return values[i] < 1 ? { type: 'twist', i } : { type: 'drop', i, target: baskets[i] };
  },

  streams({ round, step, slots }) {
    const i = streamOrder(round)[step];
    return slots[i] === 1 ? { type: 'pump' } : { type: 'gate', i };
  },

  pollinate({ round, slots, pollen, origin }) {
    const colours = pollenPairs(round);
    const suits = (flower: number) => pollen < 0 || (flower !== origin && colours[flower] === pollen);
    const target = slots.findIndex((pollinated, flower) => pollinated !== 1 && suits(flower));
    return target < 0 ? undefined : { type: 'drop', i: 0, target };
  },

  cider({ phase, slots, values }) {
    if (phase === CIDER.wash) return { type: 'scrub', i: values.findIndex(clean => clean < 1) };
    if (phase === CIDER.load) return { type: 'drop', i: slots.indexOf(-1), target: 0 };
    return { type: phase === CIDER.press ? 'press' : 'tap' };
  },

  nursery({ phase, round }) {
    if (phase === NURSERY.plant) return { type: 'drop', i: nurserySeed(round), target: 0 };
    const work = { [NURSERY.dig]: 'dig', [NURSERY.cover]: 'cover', [NURSERY.water]: 'water' } as const;
    return { type: work[phase as keyof typeof work] ?? 'stake' };
  },

  market({ phase, round, step, slots }) {
    if (phase === MARKET.steer) return { type: 'steer', i: marketTurns(round)[step] };
    if (phase === MARKET.brake) return { type: 'brake' };
    const target = slots.indexOf(-1);
    return { type: 'drop', i: marketFruit(round)[target], target };
  },
};
