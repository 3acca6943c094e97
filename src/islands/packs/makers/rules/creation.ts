// Finished works: which are whole, and how a stored one becomes a state again.

import { fieldsOf } from '../../../../core/savedRecord';
import type { MakerKind } from '../kinds';
import {
  BRIDGE_HEIGHTS,
  CASTLE_HEIGHTS,
  dyeClothMixes,
  gearSizesByAxle,
  isCargoReady,
  lighthouseMirrorTurns,
  loomRowColors,
  marbleRampTargets,
  puzzleTurns,
  robotRoute,
  trainTrackFits,
} from './rounds';
import { type MakerState, newMakerState, sameCells } from './state';

type Cells = readonly number[];
type CellsCheck = (cells: Cells, round: number) => boolean;

interface WholeWork {
  phase: number;
  step: number | readonly number[];
  cells: CellsCheck;
  /** Nothing is there when it is missing. */
  aux?: CellsCheck;
}

const LAST_ROUND = 100_000;
const LONGEST_LIST = 12;

const isWithin = (value: unknown, least: number, most: number): value is number =>
  Number.isInteger(value) && (value as number) >= least && (value as number) <= most;

const isListWithin = (value: unknown, least: number, most: number): value is number[] =>
  Array.isArray(value) && value.every(entry => isWithin(entry, least, most));

const exactly =
  (...wanted: number[]): CellsCheck =>
  cells =>
    sameCells(cells, wanted);

const ofRound =
  (wanted: (round: number) => Cells): CellsCheck =>
  (cells, round) =>
    sameCells(cells, wanted(round));

/** Any choices, so many of them. */
const some =
  (count: number, choices: number): CellsCheck =>
  cells =>
    cells.length === count && isListWithin(cells, 0, choices - 1);

/** Each of the three pieces once, by its number and 1. */
const eachOnce: CellsCheck = cells => sameCells([...cells].sort(), [1, 2, 3]);

const WHOLE_WORKS: Readonly<Record<MakerKind, WholeWork>> = {
  boat: { phase: 2, step: 0, cells: exactly(0, 1, 2), aux: some(3, 3) },
  gears: { phase: 1, step: 4, cells: ofRound(gearSizesByAxle) },
  lock: { phase: 3, step: 6, cells: exactly() },
  cargo: { phase: 0, step: 0, cells: cells => some(6, 2)(cells, 0) && isCargoReady(cells) },
  lighthouse: { phase: 1, step: 3, cells: ofRound(lighthouseMirrorTurns) },
  bridge: { phase: 2, step: 0, cells: exactly(...BRIDGE_HEIGHTS), aux: eachOnce },

  loom: { phase: 2, step: 4, cells: ofRound(loomRowColors), aux: eachOnce },
  pottery: { phase: 3, step: [0, 1, 2], cells: some(3, 4), aux: some(3, 3) },
  print: { phase: 3, step: 0, cells: some(3, 3) },
  dye: { phase: 0, step: 3, cells: ofRound(dyeClothMixes) },
  mosaic: { phase: 1, step: 0, cells: some(9, 6) },
  musicbox: { phase: 1, step: 0, cells: some(8, 4) },

  train: { phase: 2, step: 0, cells: isTrack, aux: exactly(0, 1, 2) },
  blocks: { phase: 2, step: 0, cells: exactly(...CASTLE_HEIGHTS), aux: eachOnce },
  puzzle: { phase: 1, step: 0, cells: exactly(0, 1, 2, 3, 4), aux: ofRound(puzzleTurns) },
  robot: { phase: 2, step: 0, cells: isProgram, aux: exactly(1, 1, 1) },
  marble: { phase: 0, step: 3, cells: ofRound(round => marbleRampTargets(round + 2)) },
  kite: { phase: 4, step: 3, cells: some(3, 3), aux: eachOnce },
};

function isTrack(cells: Cells): boolean {
  return cells.length === 6 && cells.every((turns, piece) => trainTrackFits(piece, turns));
}

function isProgram(cells: Cells): boolean {
  return cells.length <= 8 && isListWithin(cells, 0, 3) && robotRoute(cells).complete;
}

/** Whether a work is complete and agrees with itself, whatever it says about being done. */
export function isMakerFinished({ kind, round, pieceVersion, phase, step, cells, aux }: MakerState): boolean {
  const whole = WHOLE_WORKS[kind];
  const isAux = whole.aux ?? exactly();
  // Ribbons of one colour could once be tied twice.
  const oldKite =
    kind === 'kite' && pieceVersion === undefined && aux.length === 3 && isListWithin(aux, 1, 3);
  return (
    phase === whole.phase &&
    [whole.step].flat().includes(step) &&
    whole.cells(cells, round) &&
    (isAux(aux, round) || oldKite)
  );
}

/** A clean state of a stored work of this kind; null for what is none. */
export function validateMakerState(value: unknown, kind: MakerKind): MakerState | null {
  const work = migrated(fieldsOf<MakerState>(value), kind);
  const { pieceVersion, round, phase, selected, step, cells, aux, blockColors } = work;
  const isSound =
    work.kind === kind &&
    work.done === true &&
    (pieceVersion === undefined || pieceVersion === 1) &&
    isWithin(round, 0, LAST_ROUND) &&
    isWithin(phase, 0, 4) &&
    isWithin(selected, 0, 5) &&
    isWithin(step, 0, 8) &&
    isList(cells) &&
    isList(aux);
  if (!isSound) return null;

  const state: MakerState = {
    ...newMakerState(kind, round),
    phase,
    selected,
    cells: [...cells],
    aux: [...aux],
    step,
    done: true,
  };
  // An old kite keeps to the old rule for ribbons.
  if (kind === 'kite' && pieceVersion === undefined) delete state.pieceVersion;
  if (!isMakerFinished(state)) return null;
  if (kind === 'blocks') {
    const colours = blockColors === undefined ? stripedTowers(cells) : towersOf(blockColors, cells);
    if (!colours) return null;
    state.blockColors = colours;
  }
  return state;
}

/** The stored work, and whether the child still has to be given its sticker; null when there is none. */
export function restoreMakerCreation(
  value: unknown,
  kind: MakerKind,
  stickers: readonly string[],
): { state: MakerState; pendingAward: boolean } | null {
  const state = validateMakerState(value, kind);
  return state && { state, pendingAward: !stickers.includes(`g-${kind}`) };
}

const isList = (value: unknown): value is number[] =>
  isListWithin(value, -1, 8) && value.length <= LONGEST_LIST;

type Stored = ReturnType<typeof fieldsOf<MakerState>>;

/** The pieces of some kinds were once all alike, and marked with a 1. */
function migrated(work: Stored, kind: MakerKind): Stored {
  const { pieceVersion, aux } = work;
  const oncePlain = pieceVersion === undefined && ['bridge', 'loom', 'blocks'].includes(kind);
  return oncePlain && isList(aux) && sameCells(aux, [1, 1, 1]) ? { ...work, aux: [1, 2, 3] } : work;
}

function towersOf(blockColors: unknown, heights: Cells): number[][] | null {
  if (!Array.isArray(blockColors) || blockColors.length !== heights.length) return null;
  const fits = blockColors.every((tower, i) => isListWithin(tower, 0, 2) && tower.length === heights[i]);
  return fits ? blockColors.map(tower => [...tower]) : null;
}

/** For castles that were stored before their blocks had colours. */
const stripedTowers = (heights: Cells): number[][] =>
  heights.map((height, tower) => Array.from({ length: height }, (_, block) => (tower + block) % 3));
