// Checks finished works, and turns stored ones into states again.

import { fieldsOf } from '../../../../core/savedRecord';
import { MAKER_KINDS, type MakerKind } from '../kinds';
import { type MakerState, sameCells } from './state';
import { newMakerState, rulesOf } from './steps';
import { exactly, isListWithin, isWithin } from './whole';

const LAST_ROUND = 100_000;
const LONGEST_LIST = 12;

/** The games whose finished work is still there when the child comes back. */
export const SAVED_MAKER_KINDS = MAKER_KINDS.filter(kind => rulesOf(kind).kept);

/** Whether a work really is complete, whatever its `done` says. */
export function isMakerFinished({ kind, round, pieceVersion, phase, step, cells, aux }: MakerState): boolean {
  const { whole } = rulesOf(kind);
  const isAux = whole.aux ?? exactly();
  // Earlier versions let a child tie two ribbons of one colour.
  const oldKite =
    kind === 'kite' && pieceVersion === undefined && aux.length === 3 && isListWithin(aux, 1, 3);
  return (
    phase === whole.phase &&
    [whole.step].flat().includes(step) &&
    whole.cells(cells, round) &&
    (isAux(aux, round) || oldKite)
  );
}

/** Turns a stored value into a state of this kind. Returns null if it is no complete work. */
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
  // Without a version, the old rule for ribbons applies to an old kite.
  if (kind === 'kite' && pieceVersion === undefined) delete state.pieceVersion;
  if (!isMakerFinished(state)) return null;
  return rulesOf(kind).restore?.(state, work) === false ? null : state;
}

/** The stored work, and whether the child still has to get its sticker. Null if there is no work. */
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

/** In earlier versions the pieces of these games were all alike and stored as 1; now they are 1, 2 and 3. */
function migrated(work: Stored, kind: MakerKind): Stored {
  const { pieceVersion, aux } = work;
  const oncePlain = pieceVersion === undefined && ['bridge', 'loom', 'blocks'].includes(kind);
  return oncePlain && isList(aux) && sameCells(aux, [1, 1, 1]) ? { ...work, aux: [1, 2, 3] } : work;
}
