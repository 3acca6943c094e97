// The types in which each makers' game states its rules, in the `rules` file of its folder.

import type { MakerAction, MakerState } from './state';

/** Changes the given state, which is a copy already. */
export type Step = (state: MakerState, i: number) => void;

export interface MakerHint {
  /** The piece, colour or tool to take in hand first. */
  pick?: number;
  action: MakerAction;
}
export type Hint = (state: MakerState) => MakerHint;

/** The moves of one phase, and its hint. */
export interface MakerPhase extends Partial<Record<'place' | 'turn' | 'act' | 'undo', Step>> {
  /** The next right move. From any state, following the hints leads to a finished work. */
  next: Hint;
}

type Cells = readonly number[];
export type CellsCheck = (cells: Cells, round: number) => boolean;

/** How the state of a finished work must look. */
interface WholeWork {
  phase: number;
  step: number | readonly number[];
  cells: CellsCheck;
  /** If it is missing, `aux` must be empty. */
  aux?: CellsCheck;
}

export interface MakerRules {
  /** The `cells` of the state when a round starts; -1 is an empty place. */
  cells: Cells | ((round: number) => Cells);
  aux?: Cells;
  /** The last row also holds for any later phase. */
  phases: readonly MakerPhase[];
  whole: WholeWork;
  /** The finished work is still there when the child comes back. */
  kept?: boolean;
  /** Copies what only this game stores from a stored work. Returns false if that is damaged. */
  restore?(state: MakerState, stored: Partial<Record<keyof MakerState, unknown>>): boolean;
  /** For games with several runs in a round: the work as it was when a run was won. */
  wonRun?(before: MakerState): MakerState;
  /** Whether a move earns a little show before the game goes on. The last move of a round always does. */
  earns?(before: MakerState, after: MakerState, action: MakerAction): boolean;
}
