// How a game's rules answer a move.

/** "early": not yet, and the place tells why. Undefined: the place doesn't answer, and what was brought goes home. */
export type Answer = 'right' | 'wrong' | 'early' | undefined;

/** The answer to a step of the rules. A refused step returns the very state it was given. */
export function answerOf<State extends { mistakes: number }>(before: State, after: State): Answer {
  if (after === before) return;
  return after.mistakes > before.mistakes ? 'wrong' : 'right';
}

interface Rules<State, Move> {
  step(state: State, move: Move): State;
  /** The move that the help shows; none once the round is done. */
  next(state: State): Move | null | undefined;
}

/** A round takes fewer moves; free play after it may go on for ever. */
const MOST_MOVES = 99;

/**
 * Whether one tap more would be right and bring the round nearer to its end, counted in the moves of the help. The end is
 * something to watch, so only a thing that is being tapped already gets there, or a child who has seen what came before
 * (`again`).
 */
export function leadsOn<State extends { mistakes: number }, Move>(
  rules: Rules<State, Move>,
  before: State,
  move: Move,
  again: boolean,
): boolean {
  const after = rules.step(before, move);
  if (answerOf(before, after) !== 'right') return false;
  const left = movesLeft(rules, after);
  return left < movesLeft(rules, before) && (again || left > 0);
}

function movesLeft<State, Move>(rules: Rules<State, Move>, state: State, made = 0): number {
  const move = rules.next(state);
  return move && made < MOST_MOVES ? movesLeft(rules, rules.step(state, move), made + 1) : made;
}
