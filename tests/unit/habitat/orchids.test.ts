import { describe, expect, it } from 'vitest';
import {
  applyOrchidAction,
  growOrchids,
  MISTED,
  mistOrchid,
  newOrchidState,
  nextTask,
  type OrchidState,
  orchidRules,
} from '../../../src/islands/packs/wildlife/jungle/OrchidNursery/rules';
import { playByHelp } from '../playRounds';

/** Makes the move that the help shows. */
function follow(state: OrchidState): OrchidState {
  const hint = nextTask(state);
  if (!hint) return state;
  const { pot, task } = hint;
  if (task === 'plant')
    return applyOrchidAction(state, { type: 'plant', pot, kind: state.stock.indexOf(true) });
  if (task === 'mist') return mistOrchid(state, pot, MISTED);
  if (task === 'wait') return growOrchids(state, 1.2);
  return applyOrchidAction(state, { type: task, pot });
}

function helped(steps: number): OrchidState {
  let state = newOrchidState();
  for (let step = 0; step < steps; step++) state = follow(state);
  return state;
}

describe('the orchid nursery', () => {
  it('is won by what the help shows, pot after pot', () => {
    const tasks: string[] = [];
    let state = newOrchidState(3);
    for (let hint = nextTask(state); hint; hint = nextTask(state)) {
      tasks.push(`${hint.task} ${hint.pot}`);
      state = follow(state);
    }
    const order = ['plant', 'shade', 'mist', 'pollinate', 'wait', 'harvest'];
    expect(tasks).toEqual([0, 1, 2].flatMap(pot => order.map(task => `${task} ${pot}`)));
    expect(state).toMatchObject({ round: 3, plants: [0, 1, 2], mistakes: 0, done: true });
    expect(applyOrchidAction(state, { type: 'shade', pot: 0 })).toBe(state);
    expect(mistOrchid(state, 0, 1)).toBe(state);
  });

  it('changes nothing where a step does not fit', () => {
    const [empty, planted] = [helped(0), helped(1)];
    expect(applyOrchidAction(empty, { type: 'shade', pot: 0 })).toBe(empty);
    expect(mistOrchid(empty, 0, 1)).toBe(empty);
    expect(mistOrchid(planted, 0, 0)).toBe(planted);
    expect(growOrchids(planted, 1)).toBe(planted);
    for (const [pot, kind] of [
      [0, 1],
      [1, 0],
      [3, 1],
    ])
      expect(applyOrchidAction(planted, { type: 'plant', pot, kind })).toBe(planted);
  });

  it('counts a mistake for a butterfly that comes too early and for a bloom picked too early or twice', () => {
    const mistakes = (steps: number, type: 'pollinate' | 'harvest') => {
      const before = helped(steps);
      const state = applyOrchidAction(before, { type, pot: 0 });
      expect(state).toEqual({ ...before, mistakes: state.mistakes });
      return state.mistakes;
    };
    expect([0, 1, 2].map(steps => mistakes(steps, 'pollinate'))).toEqual([1, 1, 1]);
    expect([0, 4, 6].map(steps => mistakes(steps, 'harvest'))).toEqual([1, 1, 1]);
  });

  it('lets a bloom grow only in the shade', () => {
    const visited = growOrchids(helped(4), 0.6);
    expect(visited.growth[0]).toBeCloseTo(0.5);
    const bare = applyOrchidAction(visited, { type: 'shade', pot: 0 });
    expect(growOrchids(bare, 5)).toBe(bare);
    expect(nextTask(bare)?.task).toBe('shade');
    expect(growOrchids(follow(bare), 5).growth).toEqual([1, 0, 0]);
  });

  it('is won by bringing things where the help shows', () => {
    const { state } = playByHelp(orchidRules);
    expect(state.mistakes).toBe(0);
    expect(orchidRules.next(state)).toBeUndefined();
  });
});
