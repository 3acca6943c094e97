// The types of the orchard's rules: the state of a round, a move, and the functions that each game's rules have.

import type { OrchardKind } from '../kinds';

export interface OrchardState {
  kind: OrchardKind;
  round: number;
  phase: number;
  /** Goals reached within the phase. */
  step: number;
  /** A number for each fruit, gate, flower, apple or place, such as the basket that a fruit is in; -1 for none. */
  slots: number[];
  /** How far each part of the work is, from 0 to 1. Each game's rules tell which is which. */
  values: number[];
  /** The colour that the bee carries, and the flower it is from; -1 for none. */
  pollen: number;
  origin: number;
  mistakes: number;
  done: boolean;
  /** Every move of this round that changed something. */
  history: readonly OrchardAction[];
}

export interface OrchardAction {
  type:
    | 'twist'
    | 'drop'
    | 'gate'
    | 'pump'
    | 'scrub'
    | 'press'
    | 'tap'
    | 'dig'
    | 'cover'
    | 'water'
    | 'stake'
    | 'unload'
    | 'steer'
    | 'brake'
    | 'again';
  /** The number of the thing that is moved or used. */
  i?: number;
  /** The number of the place that it goes to. */
  target?: number;
  /** How much one gesture has done. 1 completes a part. */
  amount?: number;
}

/** The rules of one game, from the file `rules` in its folder. */
export interface OrchardRules {
  /** How many `slots` the state has, if not three. */
  slots?: number;
  /** Makes a move by changing `state`, which is a copy. A refused move changes nothing. */
  step(state: OrchardState, move: Required<OrchardAction>): void;
  /** The next useful move. A gesture comes without an amount. */
  next(state: OrchardState): OrchardAction | undefined;
  /** Whether a move earns a little show before the game goes on. The last move of a round always does. */
  earns?(before: OrchardState, after: OrchardState): boolean;
}

export function mistake(state: OrchardState): void {
  state.mistakes++;
}

export function reachGoal(state: OrchardState, goals: number): void {
  state.step++;
  state.done = state.step === goals;
}

export function enter(state: OrchardState, phase: number): void {
  state.phase = phase;
  state.step = 0;
}
