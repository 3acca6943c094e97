import { describe, expect, it } from 'vitest';
import { ORCHARD_KINDS, type OrchardKind } from '../../../src/islands/packs/growing/kinds';
import {
  applyOrchardAction,
  fromOrchardReplay,
  newOrchardState,
  type OrchardAction,
  type OrchardState,
  orchardHint,
  toOrchardReplay,
} from '../../../src/islands/packs/growing/rules';

const play = (state: OrchardState, ...actions: OrchardAction[]) => actions.reduce(applyOrchardAction, state);
const start = (kind: OrchardKind, round: number, ...actions: OrchardAction[]) =>
  play(newOrchardState(kind, round), ...actions);
const drop = (i: number, target: number): OrchardAction => ({ type: 'drop', i, target });
const stored = (state: OrchardState) => JSON.parse(JSON.stringify(toOrchardReplay(state)));

function playByHint(state: OrchardState, until = (now: OrchardState) => now.done): OrchardState {
  for (let move = 0; !until(state); move++) {
    const next = applyOrchardAction(state, { amount: 0.4, ...orchardHint(state)! });
    if (next === state || move > 100) throw new Error(`The hint leads nowhere from ${JSON.stringify(state)}`);
    state = next;
  }
  return state;
}

describe.each(ORCHARD_KINDS)('%s', kind => {
  it('is finished by the hints, without a mistake, and stored and restored at every step', () => {
    for (const round of [0, 1, 2, 5, 999]) {
      let state = newOrchardState(kind, round);
      while (!state.done) {
        const before = state;
        state = playByHint(state, now => now !== before);
        expect(fromOrchardReplay(stored(state), kind)).toEqual(state);
      }
      expect(state.mistakes).toBe(0);
      expect(play(state, drop(0, 0), { type: 'brake' })).toBe(state);
      expect(play(state, orchardHint(state)!)).toEqual(newOrchardState(kind, (round + 1) % 1000));
    }
  });

  it('refuses a new round before the end, and progress without an amount', () => {
    const state = newOrchardState(kind);
    expect(play(state, { type: 'again' })).toBe(state);
    for (const amount of [undefined, -1, Number.NaN, 'much' as unknown as number]) {
      const work = ['twist', 'scrub', 'press', 'dig', 'cover', 'water', 'pump', 'tap'] as const;
      expect(play(state, ...work.map(type => ({ type, i: 0, amount })))).toBe(state);
    }
  });
});

describe('harvest', () => {
  const twisted = start(
    'harvest',
    0,
    { type: 'twist', i: 0, amount: 0.6 },
    { type: 'twist', i: 0, amount: 0.6 },
  );

  it('takes a ripe fruit to its own basket only', () => {
    expect(twisted.values[0]).toBe(1);
    expect(play(twisted, drop(0, 1))).toMatchObject({ mistakes: 1, step: 0, slots: twisted.slots });
    expect(play(twisted, drop(0, 0))).toMatchObject({ mistakes: 0, step: 1, slots: [0, -1, -1, -1, -1, -1] });
  });

  it.each<[string, OrchardAction]>([
    ['a green fruit', { type: 'twist', i: 4, amount: 1 }],
    ['a fruit that still hangs', drop(1, 1)],
    ['a fruit that is none', { type: 'twist', i: 1.5, amount: 1 }],
  ])('leaves %s alone', (_, action) => {
    expect(play(twisted, action)).toBe(twisted);
  });
});

describe('streams', () => {
  it('has one gate open at most, and water only for the thirsty tree', () => {
    const opened = start('streams', 0, { type: 'gate', i: 2 }, { type: 'gate', i: 0 });
    expect(opened.slots).toEqual([1, -1, 0]);
    expect(play(opened, { type: 'pump', amount: 1 })).toBe(opened);
    const pumped = play(opened, { type: 'gate', i: 2 }, { type: 'pump', amount: 5 });
    expect(pumped).toMatchObject({
      slots: [0, -1, 1],
      values: [0, 0, 1, 0, 0, 0, 0, 0],
      step: 1,
      mistakes: 0,
    });
  });
});

describe('pollinate', () => {
  it('pairs two open flowers of one colour', () => {
    const loaded = start('pollinate', 0, drop(0, 0));
    expect(loaded).toMatchObject({ pollen: 0, origin: 0, step: 0 });
    expect(play(loaded, drop(0, 1))).toMatchObject({ mistakes: 1, pollen: 0, values: loaded.values });
    for (const flower of [0, 4, 5]) expect(play(loaded, drop(0, flower))).toBe(loaded);
    const paired = play(loaded, drop(0, 2));
    expect(paired).toMatchObject({ slots: [1, -1, 1, -1], pollen: -1, origin: -1, step: 1 });
    expect(play(paired, drop(0, 0))).toBe(paired);
  });
});

describe('cider', () => {
  it('fills each bottle to its mark, or nearly', () => {
    const pouring = playByHint(newOrchardState('cider', 1), ({ phase }) => phase === 3);
    expect(play(pouring, { type: 'tap', amount: 0.5 })).toMatchObject({ step: 0 });
    expect(play(pouring, { type: 'tap', amount: 0.56 })).toMatchObject({ step: 1 });
    const full = play(pouring, { type: 'tap', amount: 2 }, { type: 'tap', amount: 2 });
    expect(full).toMatchObject({ done: true });
    expect(full.values.slice(4, 6)).toEqual([0.6, 0.9]);
  });
});

describe('nursery', () => {
  it('plants the seed of the leaf tag, and waters to the mark', () => {
    const dug = start('nursery', 4, { type: 'dig', amount: 1 });
    expect(play(dug, drop(0, 0))).toMatchObject({ phase: 1, mistakes: 1 });
    const covered = play(dug, drop(1, 0), { type: 'cover', amount: 1 });
    expect(play(covered, { type: 'water', amount: 0.84 }).phase).toBe(3);
    expect(play(covered, { type: 'water', amount: 0.85 }).phase).toBe(4);
  });
});

describe('market', () => {
  it('takes the fruit that is wanted, gives it back, and turns by the signs', () => {
    const loaded = start('market', 0, drop(1, 0), drop(0, 0), drop(1, 1));
    expect(loaded).toMatchObject({ slots: [0, 1, -1], mistakes: 1, phase: 0 });
    expect(play(loaded, drop(0, 1))).toBe(loaded);
    expect(play(loaded, { type: 'unload', i: 0 }).slots).toEqual([-1, 1, -1]);
    const driving = play(loaded, drop(0, 2));
    expect(play(driving, { type: 'steer', i: 1 })).toMatchObject({ phase: 1, step: 0, mistakes: 2 });
    expect(play(driving, { type: 'steer', i: 0 }, { type: 'steer', i: 1 })).toMatchObject({
      phase: 2,
      step: 2,
    });
  });
});

describe('the stored record', () => {
  const record = { version: 1, kind: 'harvest', round: 3, actions: [{ type: 'twist', i: 0, amount: 1 }] };

  it.each<[string, unknown]>([
    ['nothing', null],
    ['a text', 'harvest'],
    ['another version', { ...record, version: 2 }],
    ['another kind', { ...record, kind: 'cider' }],
    ['a round past the last', { ...record, round: 1000 }],
    ['half a round', { ...record, round: 2.5 }],
    ['no list', { ...record, actions: { length: 1 } }],
    ['too many actions', { ...record, actions: Array(301).fill(record.actions[0]) }],
    ['a new round within', { ...record, actions: [{ type: 'again' }] }],
    ['an action that is none', { ...record, actions: [null] }],
  ])('refuses %s', (_, value) => {
    expect(fromOrchardReplay(value, 'harvest')).toBeNull();
  });

  it('is harmless with moves that no game knows', () => {
    const odd = { type: 'constructor', i: '__proto__', target: {}, amount: '9' };
    expect(fromOrchardReplay({ ...record, actions: [odd, ...record.actions, odd] }, 'harvest')).toEqual(
      start('harvest', 3, { type: 'twist', i: 0, amount: 1 }),
    );
  });

  it('keeps a round in which a child played with one gate for long', () => {
    const watered = playByHint(newOrchardState('streams'), ({ step }) => step === 1);
    const toggles = Array<OrchardAction>(401).fill({ type: 'gate', i: 0 });
    const state = play(watered, ...toggles);
    const restored = fromOrchardReplay(stored(state), 'streams');
    expect(restored).toEqual({ ...state, history: restored?.history });
    expect(restored?.history.length).toBeLessThan(10);
  });

  it('keeps a round of very many mistakes, and forgets them', () => {
    const ripe = start('harvest', 0, { type: 'twist', i: 0, amount: 1 });
    const state = play(ripe, ...Array<OrchardAction>(400).fill(drop(0, 1)));
    expect(state.mistakes).toBe(400);
    expect(fromOrchardReplay(stored(state), 'harvest')).toEqual(ripe);
  });
});
