// The state of a round in a makers' game, and the moves.

import type { MakerKind } from '../kinds';

export interface MakerState {
  kind: MakerKind;
  round: number;
  /** Missing in works from earlier versions, whose pieces were all alike. */
  pieceVersion?: 1;
  /** The present phase: the rules of a game have one row for each. */
  phase: number;
  /** The piece, colour or tool in hand; once a print or a puzzle is done, its frame or its wing. */
  selected: number;
  /** What is in the main places of the work; -1 is an empty place. */
  cells: number[];
  /** What is in the places of a later phase. */
  aux: number[];
  /** Counts steps within a phase. */
  step: number;
  done: boolean;
  mistakes: number;
  /** Earlier cells of the mosaic, the oldest first. */
  history: number[][];
  /** The colours of the blocks in each tower of the castle, from the bottom up. */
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
