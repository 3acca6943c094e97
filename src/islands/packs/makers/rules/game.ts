// How a game tells its rules, each in the folder of its kind.

import type { MakerAction, MakerState } from './state';

/** Changes the copy of a state that it is given. */
export type Step = (state: MakerState, i: number) => void;

export interface MakerHint {
  /** The piece, colour or tool to take in hand first. */
  pick?: number;
  action: MakerAction;
}
export type Hint = (state: MakerState) => MakerHint;

/** What can be done in one phase, and what to do next. */
export interface MakerPhase extends Partial<Record<'place' | 'turn' | 'act' | 'undo', Step>> {
  /** From the start of a round, and out of every other state, the hints lead to a finished work. */
  next: Hint;
}

type Cells = readonly number[];
export type CellsCheck = (cells: Cells, round: number) => boolean;

/** A finished work that agrees with itself. */
interface WholeWork {
  phase: number;
  step: number | readonly number[];
  cells: CellsCheck;
  /** Nothing is there when it is missing. */
  aux?: CellsCheck;
}

export interface MakerRules {
  /** What is in the places of the work when a round starts; -1 for nothing. */
  cells: Cells | ((round: number) => Cells);
  aux?: Cells;
  /** The last one also holds for those after it. */
  phases: readonly MakerPhase[];
  whole: WholeWork;
  /** The finished work is still there when the child comes back. */
  kept?: boolean;
  /** Takes over from a stored work what this game alone keeps; false if that is not whole. */
  restore?(state: MakerState, stored: Partial<Record<keyof MakerState, unknown>>): boolean;
  /** Where another run begins right after a won one: how the work stood when it was won. */
  wonRun?(before: MakerState): MakerState;
  /** Whether a move earns a little show before play goes on, as the last one does in every game. */
  earns?(before: MakerState, after: MakerState, action: MakerAction): boolean;
}
