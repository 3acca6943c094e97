import { describe, expect, it } from 'vitest';
import { channelDirection, tidePlan } from '../../../src/islands/underwater/TurtleTideways/plan';
import {
  pointAlong,
  swimSeconds,
  travelLimit,
  travelled,
  turtleRoute,
  waterPath,
} from '../../../src/islands/underwater/TurtleTideways/routes';
import {
  clearLog,
  endSwim,
  flowingCount,
  newTideState,
  nextTide,
  placeChannelPiece,
  releaseTide,
  type TideState,
  takeBackPiece,
  tideRules,
  tideStopIndex,
  turnChannelPiece,
} from '../../../src/islands/underwater/TurtleTideways/rules';
import { pathLength } from '../../../src/world/kit/paths';
import { playByHelp } from '../playRounds';

const followHome = (start: TideState): TideState => playByHelp(tideRules, start).state;

const cleared = (round: number) => clearLog(clearLog(newTideState(round), 0), 1);
const built = (round: number) =>
  tidePlan(round).reduce((state, { cell, kind, rotation }) => {
    let next = placeChannelPiece(state, cell, kind);
    for (let turn = 0; turn < rotation; turn++) next = turnChannelPiece(next, cell);
    return next;
  }, cleared(round));

describe('the tideways', () => {
  it.each([
    [0, '7 straight 0; 4 straight 0; 1 straight 0', 6.36],
    [1, '6 straight 0; 3 bend 1; 4 bend 3; 1 straight 0', 7.26],
    [5, '8 bend 2; 7 bend 0; 4 bend 1; 5 bend 3; 2 straight 0', 8.16],
  ])('of round %d are planned, and the help leads the turtles home', (round, plan, seconds) => {
    const told = tidePlan(round).map(({ cell, kind, rotation }) => `${cell} ${kind} ${rotation}`);
    expect(told.join('; ')).toBe(plan);
    const home = followHome(newTideState(round, 1));
    expect(home).toMatchObject({ phase: 'arrived', mistakes: 0, completedPuzzles: 2 });
    expect(tideRules.next(home)).toBeUndefined();
    expect(swimSeconds(home)).toBeCloseTo(seconds, 2);
  });

  it('asks for a piece where the turtles have stopped before none', () => {
    const cleared = [0, 1].reduce(clearLog, newTideState());
    const stopped = endSwim(releaseTide(cleared));
    expect(stopped).toMatchObject({ phase: 'stopped', stopAt: 0 });
    expect(tideRules.next(stopped)).toEqual({ bring: ['supply', 'straight'], to: ['socket', 7] });
  });

  it('stop the turtles in a queue before what is missing, whatever else is wrong', () => {
    expect(releaseTide(newTideState())).toMatchObject({ phase: 'swim', stopAt: 0, mistakes: 1 });
    const open = takeBackPiece(built(1));
    const stopped = endSwim(releaseTide(open));
    expect(stopped).toMatchObject({ phase: 'stopped', stopAt: 3, mistakes: 1 });
    expect(swimSeconds(stopped)).toBeCloseTo(1.275 + 0.9 * 3, 6);
    const waiting = { ...stopped, elapsed: swimSeconds(stopped) };
    const places = [0, 1, 2].map(turtle => pointAlong(turtleRoute(1, turtle), travelled(waiting, turtle)));
    expect(places[0].z).toBeCloseTo(-1.8 + 0.85, 6);
    expect(pathLength([places[0], places[1]])).toBeGreaterThan(1);
    expect(travelled({ ...waiting, phase: 'build' }, 0)).toBe(0);
    expect(travelLimit({ ...waiting, stopAt: 0 }, 2)).toBeGreaterThanOrEqual(0);
  });

  it('take a straight piece either way round, and lead out of a wrong one', () => {
    const straight = built(0);
    expect(tideStopIndex(turnChannelPiece(straight, 4))).toBe(1);
    expect(tideStopIndex(turnChannelPiece(turnChannelPiece(straight, 4), 4))).toBe(-1);
    const wrong = placeChannelPiece(placeChannelPiece(cleared(0), 7, 'bend'), 4, 'straight');
    expect(tideRules.next(wrong)).toEqual({ to: ['undo'] });
    expect(followHome(wrong).phase).toBe('arrived');
    expect(followHome(endSwim(releaseTide(wrong))).phase).toBe('arrived');
  });

  it('carry water as far as the pieces fit from the start', () => {
    const state = built(2);
    expect([flowingCount(state), flowingCount(turnChannelPiece(state, 4))]).toEqual([5, 2]);
    expect(flowingCount({ ...state, debris: [1] })).toBe(5);
    expect(waterPath(2, 0)).toHaveLength(1);
    expect(waterPath(2, 5).at(-1)).toEqual({ x: 1.8, z: -2.7 });
  });

  it('count three arrivals before they start over', () => {
    let state = followHome(newTideState());
    const counted = [0, 1, 2, 3].map(() => {
      state = followHome(nextTide(state));
      return state.completedPuzzles;
    });
    expect([counted, state.round]).toEqual([[2, 3, 1, 2], 4]);
  });

  it('give back the very state where a step makes no sense', () => {
    const laid = placeChannelPiece(cleared(0), 7, 'straight');
    expect(placeChannelPiece(laid, 7, 'bend')).toBe(laid);
    expect(placeChannelPiece(laid, 0, 'straight')).toBe(laid);
    expect(clearLog(laid, 0)).toBe(laid);
    for (const state of [releaseTide(laid), followHome(laid)]) {
      expect(releaseTide(state)).toBe(state);
      expect(turnChannelPiece(state, 7)).toBe(state);
      expect(placeChannelPiece(state, 4, 'straight')).toBe(state);
      expect(takeBackPiece(state)).toBe(state);
    }
    expect(() => channelDirection(0, 4)).toThrow('Nonadjacent channel');
  });

  it('lay a piece under the log to which it is brought, and nowhere else', () => {
    const start = newTideState(1);
    const laid = tideRules.step(start, { bring: ['supply', 'bend'], to: ['debris', 1] });
    expect(laid.pieces).toEqual([{ cell: 4, kind: 'bend', rotation: 0 }]);
    expect(laid.debris).toEqual(start.debris);
    expect(tideRules.step(start, { bring: ['debris', 0], to: ['debris', 1] })).toBe(start);
  });
});
