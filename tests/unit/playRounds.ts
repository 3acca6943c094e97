// Plays an island game by its rules alone, without a scene.

import { answerOf } from '../../src/activities/hand/answer';
import type { GameRules, RoundRules, RoundState } from '../../src/islands/rounds/rules';

const MOST_MOVES = 60;
const MOMENT = 0.5;

/** Makes the moves one after the other, and returns the answer to each: ✓ right, ✗ wrong, · refused. */
export function play<State extends RoundState, Move>(
  rules: GameRules<State, Move>,
  moves: readonly Move[],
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

interface WithTime<State> {
  arrive?(state: State): State;
  advance?(state: State, seconds: number): State;
}

/**
 * Makes the moves that the help shows until the round is finished. Each must be right. When the help shows none,
 * something is on its way, and arrives. In the reef and the jungle the help may also show what to watch meanwhile.
 */
export function playByHelp<State extends RoundState, Move>(
  rules: GameRules<State, Move> & WithTime<State>,
  start = rules.begin(),
  until: (state: State) => boolean = rules.finished,
): { state: State; moves: Move[] } {
  const moves: Move[] = [];
  let state = start;
  for (let steps = 0; !until(state); steps++) {
    const before = state;
    const move = rules.next(before);
    if (move) state = rules.step(before, move);
    if (move && state !== before) moves.push(move);
    else if (rules.advance) state = rules.advance(before, MOMENT);
    else if (!move && rules.arrive) state = rules.arrive(before);
    if (answerOf(before, state) !== 'right' || steps > MOST_MOVES)
      throw new Error(`The help ends with ${JSON.stringify(move)} at ${JSON.stringify(before)}`);
  }
  return { state, moves };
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
