// What the rules of all orchard games share: the record of a round, a move, and how a game says what a move does.

import type { OrchardKind } from '../kinds';

export interface OrchardState {
  kind: OrchardKind;
  round: number;
  phase: number;
  /** Goals reached within the phase. */
  step: number;
  /** What each fruit, gate, flower, apple, seed or place holds; -1 for nothing. */
  slots: number[];
  /** How far each part is, from 0 to 1. */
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
  /** What is moved or worked. */
  i?: number;
  /** Where it goes. */
  target?: number;
  /** What one gesture has done; 1 completes a part. */
  amount?: number;
}

/** The rules of one game, which stand in its folder. */
export interface OrchardRules {
  /** How many things the slots are for, if not three. */
  slots?: number;
  /** Changes the copy of a state that it is given; a move that it refuses changes nothing. */
  step(state: OrchardState, move: Required<OrchardAction>): void;
  /** The next useful move, out of every state; progress moves come without an amount. */
  next(state: OrchardState): OrchardAction | undefined;
  /** Whether a move earns a little show before play goes on, as the last one does in every game. */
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
