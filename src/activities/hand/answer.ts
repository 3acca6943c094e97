// How a game's rules answer a move.

/** "early": not yet, and the place tells why. Undefined: the place doesn't answer, and what was brought goes home. */
export type Answer = 'right' | 'wrong' | 'early' | undefined;

/** The answer to a step of the rules. A refused step returns the very state it was given. */
export function answerOf<State extends { mistakes: number }>(before: State, after: State): Answer {
  if (after === before) return;
  return after.mistakes > before.mistakes ? 'wrong' : 'right';
}
