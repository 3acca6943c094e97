import { describe, expect, it } from 'vitest';
import { type ParlourGesture, stirAlong } from '../../src/activities/iceCreamImmersiveScene/gesture';
import {
  applyIceCreamAction,
  handoffFrame,
  type IceCreamAction,
  type IceCreamState,
  iceCreamHelpMove,
  iceCreamHelpTarget,
  newIceCreamState,
  nextIceCreamStep,
  orderFor,
} from '../../src/activities/iceCreamImmersiveScene/rules';
import type { IceCreamFlavor } from '../../src/activities/playGameRules';

const add = (flavor: IceCreamFlavor): IceCreamAction => ({ type: 'add', flavor });
const stirs: IceCreamAction[] = [{ type: 'stir' }, { type: 'stir' }, { type: 'stir' }];
const cherry: IceCreamAction = { type: 'top', topping: 'cherry' };
const play = (state: IceCreamState, ...actions: IceCreamAction[]) =>
  actions.reduce(applyIceCreamAction, state);

const treat = (flavors: IceCreamFlavor[]): IceCreamAction[] => [
  ...flavors.map(add),
  ...stirs,
  { type: 'transfer' },
  cherry,
];
const serveOrder = (state: IceCreamState) =>
  play(state, ...treat(orderFor(state.round)), { type: 'serve' }, { type: 'next' });

describe('the next step and what the help marks', () => {
  it.each<[string, IceCreamAction[], string | null, string]>([
    ['an empty bowl', [], 'ingredients', 'flavor-berry'],
    ['half the order', [add('berry')], 'ingredients', 'flavor-vanilla'],
    ['a flavour twice', [add('berry'), add('berry')], 'order', 'wash'],
    ['a flavour nobody ordered', [add('mint')], 'order', 'wash'],
    ['all flavours, in any order', [add('vanilla'), add('berry')], 'stir', 'bowl'],
    ['stirred', [add('vanilla'), add('berry'), ...stirs], 'transfer', 'vessel-cone'],
    ['in the vessel', treat(['vanilla', 'berry']).slice(0, -1), 'topping', 'topping-cherry'],
    ['finished', treat(['vanilla', 'berry']), null, 'customer'],
    ['finished with a flavour missing', treat(['vanilla']), 'order', 'wash'],
  ])('%s', (_, actions, step, target) => {
    const state = play(newIceCreamState(), ...actions);
    expect(nextIceCreamStep(state)).toBe(step);
    expect(iceCreamHelpTarget(state)).toBe(target);
  });
});

describe('refused actions return the same state', () => {
  const full = play(newIceCreamState(), add('berry'), add('vanilla'), add('mint'));
  const ready = play(newIceCreamState(), ...treat(['berry', 'vanilla']));
  const accepted = play(ready, { type: 'serve' });
  it.each<[string, IceCreamState, IceCreamAction]>([
    ['a fourth flavour', full, add('berry')],
    ['a flavour after the transfer', ready, add('mint')],
    ['stirring an empty bowl', newIceCreamState(), { type: 'stir' }],
    ['a fourth stir', play(full, ...stirs), { type: 'stir' }],
    ['a transfer before three stirs', play(full, { type: 'stir' }), { type: 'transfer' }],
    ['the vessel already chosen', full, { type: 'vessel', vessel: 'cone' }],
    ['a topping before the transfer', full, cherry],
    ['the topping already on', ready, cherry],
    ['free play before the reward', newIceCreamState(), { type: 'mode' }],
    ['undo with no history', newIceCreamState(), { type: 'undo' }],
    ['serving an unfinished treat', full, { type: 'serve' }],
    ['washing during the hand-off', accepted, { type: 'wash' }],
    ['the next friend without a hand-off', ready, { type: 'next' }],
  ])('%s', (_, state, action) => {
    expect(applyIceCreamAction(state, action)).toBe(state);
  });
});

it('keeps sixteen recipes to go back to, and a wash can be undone', () => {
  const vessels: IceCreamAction[] = Array.from({ length: 17 }, (_, index) => ({
    type: 'vessel',
    vessel: index % 2 ? 'cone' : 'cup',
  }));
  let state = play(newIceCreamState(), ...vessels);
  expect(state.history).toHaveLength(16);
  state = play(state, ...Array.from({ length: 16 }, () => ({ type: 'undo' }) as const));
  expect(state.recipe.vessel).toBe('cup');
  expect(applyIceCreamAction(state, { type: 'undo' })).toBe(state);

  const bowl = play(newIceCreamState(), add('berry'), add('vanilla'), { type: 'wash' }, { type: 'undo' });
  expect(bowl.recipe.flavors).toEqual(['berry', 'vanilla']);
});

it('earns the reward once with the third served order, then opens free play', () => {
  let state = serveOrder(serveOrder(newIceCreamState()));
  expect(state).toMatchObject({ round: 2, ordersServed: 2, rewarded: false });
  state = play(state, ...treat(orderFor(2)), { type: 'serve' });
  expect(handoffFrame(state, 0, 1099, false)).toMatchObject({ finished: false, reward: false });
  const last = handoffFrame(state, 0, 1100, false);
  expect(last).toMatchObject({ finished: true, reward: true, state: { round: 3, rewarded: true } });

  state = play(last.state, { type: 'mode' }, ...treat(['mint', 'mint']), { type: 'serve' });
  expect(state).toMatchObject({ free: true, accepted: true, ordersServed: 3 });
  expect(handoffFrame(state, 0, 1100, false).reward).toBe(false);
});

it('times the hand-off, also with calm motion and a clock that went back', () => {
  const state = play(newIceCreamState(), ...treat(['berry', 'vanilla']), { type: 'serve' });
  expect(handoffFrame(state, 100, 0, false)).toMatchObject({ progress: 0, travel: 0, reaction: false });
  expect(handoffFrame(state, 0, 192, false)).toMatchObject({ travel: 0.8, reaction: true, departure: 0 });
  expect(handoffFrame(state, 0, 924, false).departure).toBeCloseTo(0.5);
  expect(handoffFrame(state, 0, 0, true)).toMatchObject({ travel: 1, reaction: true, departure: 0 });
  expect(handoffFrame(state, 0, 300, true)).toMatchObject({ finished: true, departure: 0 });
});

it('shows the hand a free treat, a wash for a wrong one, and nothing while the friend takes it', () => {
  const free = { ...newIceCreamState(), free: true };
  expect(iceCreamHelpMove(free)).toEqual({ from: 'icecream-flavor-berry', to: 'icecream-bowl' });
  expect(iceCreamHelpMove(play(free, add('mint')))).toEqual({ from: 'icecream-bowl', gesture: 'turn' });
  expect(iceCreamHelpMove(play(newIceCreamState(), add('mint')))).toEqual({ from: 'icecream-wash' });
  const given = play(newIceCreamState(), ...treat(['berry', 'vanilla']), { type: 'serve' });
  expect(iceCreamHelpMove(given)).toBeNull();
});

it('serves whatever the child has done before, by the help alone', () => {
  const follow = (state: IceCreamState): IceCreamState => {
    const { from, to = '' } = iceCreamHelpMove(state)!;
    const [, thing, what] = (from as string).split('-');
    if (thing === 'flavor') return play(state, add(what as IceCreamFlavor));
    if (thing === 'wash') return play(state, { type: 'wash' });
    if (thing === 'topping') return play(state, cherry);
    if (thing === 'cone') return play(state, { type: 'serve' });
    return play(state, { type: to ? 'transfer' : 'stir' });
  };
  const flavors = ['berry', 'vanilla', 'mint'] as const;
  const bowls = flavors.flatMap(first => [[first], ...flavors.map(second => [first, second])]);
  for (const bowl of bowls) {
    for (const poured of [treat(bowl).slice(0, -1), treat(bowl)]) {
      let state = play(newIceCreamState(), ...poured);
      for (let move = 0; move < 12 && !state.accepted; move++) state = follow(state);
      expect(state.accepted, bowl.join()).toBe(true);
    }
  }
});

describe('a finger that circles the bowl', () => {
  const BOWL = { x: 200, y: 300, radius: 66 };
  const round = (turns: number, radius: number) => (part: number) => ({
    x: BOWL.x + radius * Math.cos(2 * Math.PI * turns * part),
    y: BOWL.y + radius * Math.sin(2 * Math.PI * turns * part),
  });
  const across = (strokes: number) => (part: number) => ({
    x: BOWL.x + 40 * Math.cos(Math.PI * strokes * part),
    y: BOWL.y,
  });

  it.each([
    ['twice round and a little', round(2.1, 40), 3],
    ['twice, the other way', round(-2.1, 40), 3],
    ['once', round(1, 40), 1],
    ['once along the rim', round(1, 66), 1],
    ['twice along the rim', round(2.1, 66), 3],
    ['to and fro, as small children do', across(7), 3],
    ['with tiny moves at its middle', round(3, 3), 0],
    ['far outside', round(3, 111), 0],
  ])('%s', (_, way, stirs) => {
    const gesture: ParlourGesture = { kind: 'stir', last: way(0), stirs: 0 };
    for (let step = 1; step <= 56; step++) {
      stirAlong(gesture, { last: way(step / 56), moved: true }, BOWL);
    }
    expect(Math.floor(gesture.stirs)).toBe(stirs);
  });
});
