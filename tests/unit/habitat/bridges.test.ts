import { describe, expect, it } from 'vitest';
import {
  advanceBridge,
  type BridgeState,
  bridgeGapSizes,
  bridgeRules,
  callMonkey,
  fastenPlankEnd,
  layPlank,
  newBridgeState,
} from '../../../src/islands/packs/wildlife/jungle/MonkeyBridges/rules';
import { playByHelp } from '../playRounds';

/** Lays planks. Each move is a gap and a plank. */
const laid = (state: BridgeState, ...moves: [number, number][]) =>
  moves.reduce((before, [gap, plank]) => layPlank(before, gap, plank), state);
const pegged = (state: BridgeState, ...gaps: number[]) =>
  gaps.reduce((before, gap) => fastenPlankEnd(fastenPlankEnd(before, gap, 0), gap, 1), state);

describe("the monkey's bridge", () => {
  it.each([0, 1, 2, 3])('is won by what the help shows in round %i', round => {
    const called = ({ phase }: BridgeState) => phase === 'cross';
    const { state, moves } = playByHelp(bridgeRules, newBridgeState(round), called);
    const plank = ['gap', 'fasten'];
    expect(moves.map(({ to }) => to[0])).toEqual([...plank, ...plank, ...plank, 'guide']);
    expect(state).toMatchObject({ stop: 3, mistakes: 0 });
    expect(advanceBridge(state, 4.7)).toMatchObject({ phase: 'cross' });
    const done = advanceBridge(state, 4.8);
    expect(done).toMatchObject({ round, phase: 'done', distance: 3.4 });
    expect(bridgeRules.next(done)).toBeUndefined();
    expect([layPlank(done, 0, 0), callMonkey(done), advanceBridge(done, 1)]).toEqual([done, done, done]);
  });

  it('asks for other lengths in each of three rounds', () => {
    expect([0, 1, 2, 3].map(bridgeGapSizes)).toEqual([
      [1, 2, 3],
      [3, 1, 2],
      [2, 3, 1],
      [1, 2, 3],
    ]);
  });

  it('takes only the plank that fits, once, and pegs only where one lies', () => {
    const start = newBridgeState();
    expect(layPlank(start, 0, 2)).toEqual({ ...start, mistakes: 1 });
    const first = layPlank(start, 0, 0);
    expect(first.planks).toEqual([0, null, null]);
    for (const [gap, plank] of [
      [0, 1],
      [1, 0],
      [3, 1],
      [-1, 1],
      [1, 3],
      [1, 0.5],
    ])
      expect(layPlank(first, gap, plank)).toBe(first);
    for (const [gap, end] of [
      [1, 0],
      [0, 2],
      [3, 0],
    ])
      expect(fastenPlankEnd(first, gap, end)).toBe(first);
    const fast = pegged(first, 0);
    expect(fast.fastened[0]).toEqual([true, true]);
    expect(pegged(fast, 0)).toBe(fast);
  });

  it('lets the monkey walk up to the first gap that does not carry, and on from there', () => {
    const half = laid(pegged(laid(newBridgeState(), [0, 0]), 0), [1, 1]);
    const called = callMonkey(half);
    expect(called).toMatchObject({ phase: 'cross', stop: 1, mistakes: 1 });
    expect([layPlank(called, 2, 2), pegged(called, 1), callMonkey(called)]).toEqual([called, called, called]);
    expect(advanceBridge(called, 0)).toBe(called);
    const waiting = advanceBridge(called, 9);
    expect(waiting).toMatchObject({ phase: 'wait', distance: 1.15 });
    const ready = pegged(laid(waiting, [2, 2]), 1, 2);
    const walking = advanceBridge(callMonkey(ready), 1);
    expect(walking).toMatchObject({ phase: 'cross', stop: 3, distance: 1.15 + 0.72, mistakes: 1 });
  });
});
