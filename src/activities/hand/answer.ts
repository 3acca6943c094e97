// What the rules of a game say to a move.

/** "early": the place tells why not yet. Nothing: it does not answer at all, and what was brought goes home. */
export type Answer = 'right' | 'wrong' | 'early' | undefined;

/** What a step comes to; a refused one returns the very state it was given. */
export function answerOf<State extends { mistakes: number }>(before: State, after: State): Answer {
  if (after === before) return;
  return after.mistakes > before.mistakes ? 'wrong' : 'right';
}
