// One round of a maker's game: what every game keeps of it, and what a move is.

import type { MakerKind } from '../kinds';

export interface MakerState {
  kind: MakerKind;
  round: number;
  /** Missing in works that were stored before the pieces of a kind differed. */
  pieceVersion?: 1;
  /** How far the work is: each kind's rules have one row for each phase. */
  phase: number;
  /** The piece, colour or tool in hand; once a print or a puzzle is done, its frame or its wing. */
  selected: number;
  /** What is in the main places of the work; -1 for nothing. */
  cells: number[];
  /** What a later phase adds to them. */
  aux: number[];
  /** Counts within a phase. */
  step: number;
  done: boolean;
  mistakes: number;
  /** Earlier cells of the mosaic, the oldest first. */
  history: number[][];
  /** The colours of each castle tower's blocks, from the bottom up. */
  blockColors?: number[][];
}

export interface MakerAction {
  type: 'pick' | 'place' | 'turn' | 'act' | 'undo' | 'again';
  /** Which piece, place or control; 0 when it is missing. */
  i?: number;
}

export const sameAction = (a: MakerAction, b: MakerAction): boolean =>
  a.type === b.type && (a.i ?? 0) === (b.i ?? 0);

export const sameCells = (a: readonly number[], b: readonly number[]): boolean =>
  a.length === b.length && a.every((entry, i) => entry === b[i]);
