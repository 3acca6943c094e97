// The rules that every game of the reef and the jungle gives its scene. They are pure: a refused step returns the very
// state that it was given, and a wrong one a state with one more mistake.

import type { HelpGesture } from '../../core/gameHelp';
import type { RoundState } from '../rounds/rules';

/** A move, told by the ids of its things: `from` is tapped or, if there is a `to`, brought there. */
export interface NextMove {
  from: string;
  to?: string;
  gesture?: HelpGesture;
}

export interface HabitatRules<State extends RoundState, Thing> {
  /** The round after this one. */
  again(state: State): State;
  /** The child taps a thing. A dry run of this also tells whether a tap does something now. */
  tap?(state: State, thing: Thing): State;
  /** The child brings one thing to another. */
  bring(state: State, thing: Thing, place: Thing): State;
  /** Time passes: journeys, shows and growth go on. */
  advance(state: State, seconds: number): State;
  /** The next right move; nothing while there is only a show to watch. */
  next(state: State): NextMove | null;
  /** One number for each thing that the round asks for; each only rises while the round lasts. */
  steps(state: State): readonly (number | boolean)[];
  /** Nothing is left to do, though the last show may still run. Games that save the child's work leave this out. */
  won?(state: State): boolean;
  /** The round is over, and so is its closing show. */
  finished(state: State): boolean;
}
