// What the rules of a game tell the scene that shows it. They are pure: a step that is refused returns the very state
// that it was given, and a wrong one a state with one more mistake.

import type { HelpGesture } from '../../core/gameHelp';
import type { RoundState } from '../rounds/rules';

/** A move by the ids of its things: where it begins, and where it ends if one is brought there. */
export interface NextMove {
  from: string;
  to?: string;
  gesture?: HelpGesture;
}

export interface HabitatRules<State extends RoundState, Thing> {
  /** The round after this one. */
  again(state: State): State;
  /** The child taps a thing. Whether a tap does something now is found by a dry run of this. */
  tap?(state: State, thing: Thing): State;
  /** The child brings one thing to another. */
  bring(state: State, thing: Thing, place: Thing): State;
  /** What goes on by itself. */
  advance(state: State, seconds: number): State;
  /** The next right move; nothing while there is only a show to watch. */
  next(state: State): NextMove | null;
  /** One number for each thing that the round asks for; each only rises while the round lasts. */
  steps(state: State): readonly (number | boolean)[];
  /** Nothing is left to do, but the last show may still run. A game that keeps its work has no need to tell. */
  won?(state: State): boolean;
  /** The round is over, with all its shows. */
  finished(state: State): boolean;
}
