// One round of a maker's game: what every game keeps, and how a round starts.

import type { MakerKind } from '../kinds';
import { trainStartTurns } from './rounds';

export interface MakerState {
  kind: MakerKind;
  round: number;
  /** Missing in works that were stored before the pieces of a kind differed. */
  pieceVersion?: 1;
  /** How far the work is: each kind's steps have one row for each phase. */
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

// The phases of the works that change most on their way.
export const PRINT = { set: 0, ink: 1, press: 2, frame: 3 } as const;
export const DYE = { mix: 0, squeeze: 1, hang: 2 } as const;
export const KITE = { frame: 0, paint: 1, tie: 2, launch: 3, steer: 4 } as const;

export interface MakerAction {
  type: 'pick' | 'place' | 'turn' | 'act' | 'undo' | 'again';
  /** Which piece, place or control; 0 when it is missing. */
  i?: number;
}

export const sameAction = (a: MakerAction, b: MakerAction): boolean =>
  a.type === b.type && (a.i ?? 0) === (b.i ?? 0);

export const sameCells = (a: readonly number[], b: readonly number[]): boolean =>
  a.length === b.length && a.every((entry, i) => entry === b[i]);

/** The number of places, and what is in each when a round starts. */
const PLACES: Readonly<Record<Exclude<MakerKind, 'train'>, readonly [count: number, start: number]>> = {
  boat: [3, -1],
  gears: [3, -1],
  lock: [0, -1],
  cargo: [6, -1],
  lighthouse: [3, 0],
  bridge: [3, 0],
  loom: [4, -1],
  pottery: [3, 1],
  print: [3, -1],
  dye: [0, -1],
  mosaic: [9, -1],
  musicbox: [8, -1],
  blocks: [3, 0],
  puzzle: [5, -1],
  robot: [0, -1],
  marble: [3, 0],
  kite: [3, -1],
};

function startCells(kind: MakerKind, round: number): number[] {
  if (kind === 'train') return trainStartTurns(round);
  const [count, start] = PLACES[kind];
  return Array(count).fill(start);
}

export function newMakerState(kind: MakerKind, round = 0): MakerState {
  return {
    kind,
    round,
    pieceVersion: 1,
    phase: 0,
    selected: 0,
    cells: startCells(kind, round),
    aux: kind === 'puzzle' ? [0, 0, 0, 0, 0] : [],
    step: 0,
    done: false,
    mistakes: 0,
    history: [],
  };
}
