// What the rules of a game tell the scene that shows it. They are pure: a step that is refused returns the very state
// that it was given, and a wrong one a state with one more mistake.

/** The child brings a thing to another, or taps one: then it brings nothing. The numbers tell several alike apart. */
export interface Move<Role extends string = string> {
  bring?: Role;
  number?: number;
  to: Role;
  at?: number;
}

export interface RoundState {
  round: number;
  /** Since the game was opened. */
  mistakes: number;
}

export interface RoundRules<State extends RoundState, Role extends string = string> {
  /** How many rounds the sticker takes. */
  goal: number;
  /** The first round, or the one after this. */
  begin(last?: State): State;
  step(state: State, move: Move<Role>): State;
  /** What the child has sent off arrives by itself, perhaps in stages. */
  arrive?(state: State): State;
  /** What the undo button takes back. */
  undo(state: State): State;
  /** The move that the help shows; none when only a new round is left. */
  next(state: State): Move<Role> | undefined;
  /** The round has earned its reward. */
  finished(state: State): boolean;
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
