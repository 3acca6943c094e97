// Finished works: which are whole, and how a stored one becomes a state again.

import { fieldsOf } from '../../../../core/savedRecord';
import { MAKER_KINDS, type MakerKind } from '../kinds';
import { type MakerState, sameCells } from './state';
import { newMakerState, rulesOf } from './steps';
import { exactly, isListWithin, isWithin } from './whole';

const LAST_ROUND = 100_000;
const LONGEST_LIST = 12;

/** Games that leave something to look at when the child comes back. */
export const SAVED_MAKER_KINDS = MAKER_KINDS.filter(kind => rulesOf(kind).kept);

/** Whether a work is complete and agrees with itself, whatever it says about being done. */
export function isMakerFinished({ kind, round, pieceVersion, phase, step, cells, aux }: MakerState): boolean {
  const { whole } = rulesOf(kind);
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
  const { pieceVersion, round, phase, selected, step, cells, aux } = work;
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
  return rulesOf(kind).restore?.(state, work) === false ? null : state;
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
