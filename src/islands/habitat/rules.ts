// The rules that every game of the reef and the jungle gives its scene.

import type { HelpGesture } from '../../core/gameHelp';
import type { GameRules, RoundState } from '../rounds/rules';

/** What a thing is to the rules: its kind, then which one of that kind. Joined by dashes it is the thing's id. */
export type Kind = readonly [kind: string, ...which: (string | number)[]];

/** The child brings one thing to another or, without `bring`, taps one. */
export interface ThingMove<Thing extends Kind> {
  bring?: Thing;
  to: Thing;
  /** How the help shows it, if not as a tap or a carry. */
  gesture?: HelpGesture;
}

export interface HabitatRules<State extends RoundState, Thing extends Kind>
  extends GameRules<State, ThingMove<Thing>> {
  /** Time passes: journeys, shows and growth go on. */
  advance(state: State, seconds: number): State;
  /**
   * What must come before a move that is refused: the pool is cleaned first, then planted. Where there is none, the next
   * move answers the child.
   */
  missing?(state: State, refused: ThingMove<Thing>): ThingMove<Thing> | undefined;
  /** One number for each thing that the round asks for. Where one rises, the child has got further. */
  steps(state: State): readonly (number | boolean)[];
  /** Nothing is left to do, though the last show may still run. Games that save the child's work leave this out. */
  won?(state: State): boolean;
}
