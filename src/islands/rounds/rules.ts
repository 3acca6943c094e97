// The form of the rules of the reef, the jungle, the sky and the dragon games. They are pure functions: a refused step
// returns the very state that it was given, and a wrong one a state with one more mistake.

export interface RoundState {
  round: number;
  /** The sky games count them since they were opened, the others in each round. */
  mistakes: number;
}

export interface GameRules<State extends RoundState, Move> {
  /** The first round, or the one after `last`. */
  begin(last?: State): State;
  step(state: State, move: Move): State;
  /** The move that the help shows. None if only a new round is left, or something arrives by itself. */
  next(state: State): Move | undefined;
  /** Whether the round has earned its reward. */
  finished(state: State): boolean;
}

/**
 * The child brings the thing `bring` to the thing `to`. Without `bring` it taps `to`. Where several things have one
 * role, `number` tells which one is brought, and `at` to which one.
 */
export interface Move<Role extends string = string> {
  bring?: Role;
  number?: number;
  to: Role;
  at?: number;
}

export interface RoundRules<State extends RoundState, Role extends string = string>
  extends GameRules<State, Move<Role>> {
  /** How many rounds the sticker takes. */
  goal: number;
  /** The state after something that moves by itself has arrived, perhaps at a stop on its way. */
  arrive?(state: State): State;
  /** The state after a press on undo: the very same one if there is nothing to take back. */
  undo(state: State): State;
}

export const nextRound = (last?: RoundState): RoundState => ({
  round: last ? last.round + 1 : 0,
  mistakes: last?.mistakes ?? 0,
});

export const mistaken = <State extends RoundState>(state: State): State => ({
  ...state,
  mistakes: state.mistakes + 1,
});

/** A move in words, such as "kite to ring", or "spool" for a tap. */
export function inWords<Role extends string>({ bring, to }: Move<Role>): Role | `${Role} to ${Role}` {
  return bring ? `${bring} to ${to}` : to;
}
