import { describe, expect, it } from 'vitest';
import { polylinePose } from '../../../src/islands/packs/wildlife/environment/route';
import { riverRoute } from '../../../src/islands/packs/wildlife/jungle/RiverFerry/route';
import {
  advanceFerry,
  boardFriend,
  chooseRoute,
  type FerryState,
  ferryFamilies,
  ferryRules,
  launchFerry,
  newFerryState,
  unseatFriend,
} from '../../../src/islands/packs/wildlife/jungle/RiverFerry/rules';
import { playByHelp } from '../playRounds';

const helpedAboard = (round: number): FerryState =>
  playByHelp(ferryRules, newFerryState(round), ({ seats }) => !seats.includes(null)).state;

describe('the river ferry', () => {
  it.each([0, 1, 2, 3])('is won by what the help shows in round %i', round => {
    let state = helpedAboard(round);
    expect(ferryRules.next(state)).toEqual({ to: ['route', 1 - (round % 2)] });
    state = chooseRoute(state, 1 - (round % 2));
    expect(ferryRules.next(state)).toEqual({ to: ['launch'] });
    state = launchFerry(state);
    expect(ferryRules.next(state)).toBeUndefined();
    state = advanceFerry(state, 4.1);
    expect(state.phase).toBe('travel');
    state = advanceFerry(state, 0.2);
    expect(state).toMatchObject({ phase: 'unload', distance: 1, unloaded: 0 });
    state = advanceFerry(state, 0.95);
    expect(state.unloaded).toBe(2);
    state = advanceFerry(state, 0.45);
    expect(state).toMatchObject({ phase: 'done', unloaded: 3, mistakes: 0, round });
    expect(ferryRules.next(state)).toBeUndefined();
  });

  it('has another sleeper in each of four rounds, who is not to be woken', () => {
    expect([0, 1, 2, 3, 4].map(round => ferryFamilies(round).indexOf(1))).toEqual([3, 2, 1, 0, 3]);
    const start = newFerryState();
    expect(boardFriend(start, 3, 0)).toEqual({ ...start, mistakes: 1 });
  });

  it('seats each friend once, and lets it leave again before the trip', () => {
    const one = boardFriend(newFerryState(), 1, 2);
    expect(one.seats).toEqual([null, null, 1]);
    for (const [friend, seat] of [
      [0, 2],
      [1, 0],
      [4, 0],
      [0, 3],
      [0, -1],
    ])
      expect(boardFriend(one, friend, seat)).toBe(one);
    expect(unseatFriend(one, 0)).toBe(one);
    expect(unseatFriend(one, 2).seats).toEqual([null, null, null]);
    expect([launchFerry(one), chooseRoute(one, 2)]).toEqual([one, one]);
    const full = helpedAboard(0);
    expect(launchFerry(full)).toBe(full);
  });

  it('waits before the log until the clear branch is chosen, and sails on from there', () => {
    const sailing = launchFerry(chooseRoute(helpedAboard(0), 0));
    const waiting = advanceFerry(sailing, 1.8);
    expect(waiting).toMatchObject({ phase: 'wait', distance: 0.42, mistakes: 1 });
    expect(advanceFerry(waiting, 1)).toBe(waiting);
    expect(ferryRules.next(waiting)).toEqual({ to: ['route', 1] });
    expect(chooseRoute(waiting, 0).phase).toBe('wait');
    const freed = chooseRoute(waiting, 1);
    expect(freed).toMatchObject({ phase: 'travel', distance: 0.42 });
    expect(advanceFerry(freed, 2.5)).toMatchObject({ phase: 'unload', mistakes: 1 });
  });

  it.each([0, 1])('follows branch %i of the river', branch => {
    const way = riverRoute(branch);
    const side = 2 * branch - 1;
    expect(way).toHaveLength(257);
    const places = [0, 0.42, 0.5, 0.75, 1].map(part => polylinePose(way, part).position.toArray());
    const expected = [
      [0, 2],
      [0, -2.2],
      [0, -3],
      [2 * side, -5.6],
      [0, -8.6],
    ];
    places.forEach(([x, y, z], k) => {
      expect([x, y, z].map(v => Math.round(1000 * v) / 1000 + 0)).toEqual([
        expected[k][0],
        -0.05,
        expected[k][1],
      ]);
    });
  });
});
