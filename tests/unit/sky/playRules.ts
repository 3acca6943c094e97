// Plays a sky game by its rules alone, without a scene.

import { answerOf } from '../../../src/activities/hand/answer';
import type { Move, RoundRules, RoundState } from '../../../src/islands/rounds/rules';

const MOST_MOVES = 60;

/** Makes the moves one after the other, and returns the answer to each: ✓ right, ✗ wrong, · refused. */
export function play<State extends RoundState, Thing extends string>(
  rules: RoundRules<State, Thing>,
  moves: readonly Move<Thing>[],
  start = rules.begin(),
) {
  let state = start;
  const answers = moves.map(move => {
    const before = state;
    state = rules.step(before, move);
    const found = answerOf(before, state);
    return found === 'right' ? '✓' : found === 'wrong' ? '✗' : '·';
  });
  return { state, answers: answers.join('') };
}

/**
 * Makes the moves that the help shows until the round is finished. Each must be right. When the help shows none,
 * something is on its way, and arrives.
 */
export function playByHelp<State extends RoundState, Thing extends string>(
  rules: RoundRules<State, Thing>,
  start = rules.begin(),
): State {
  let state = start;
  for (let made = 0; !rules.finished(state); made++) {
    const move = rules.next(state);
    if (!move && rules.arrive && made < MOST_MOVES) {
      state = rules.arrive(state);
      continue;
    }
    if (!move || made > MOST_MOVES) throw new Error(`The help ends at ${JSON.stringify(state)}`);
    const { answers, state: next } = play(rules, [move], state);
    if (answers !== '✓') throw new Error(`${JSON.stringify(move)} is not right at ${JSON.stringify(state)}`);
    state = next;
  }
  return state;
}

/** Undoes all moves, until nothing is left to undo. */
export function undoAll<State extends RoundState>(rules: RoundRules<State>, start: State): State {
  let state = start;
  for (let undone = 0; undone < MOST_MOVES; undone++) {
    const before = rules.undo(state);
    if (before === state) return state;
    state = before;
  }
  throw new Error(`Undo never ends at ${JSON.stringify(state)}`);
}
