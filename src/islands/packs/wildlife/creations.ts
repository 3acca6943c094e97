// What the child has arranged in two games, kept on the device: the orchids in their pots and the parrots on their
// perches. Each is an order of all there are, with the round in which it was made.

import { fieldsOf, forgetRecord, isIndexBelow, readRecord, writeRecord } from '../../../core/savedRecord';
import { newOrchidState, type OrchidState, POTS } from './jungle/OrchidNursery/rules';
import { type ChoirState, isSettled, LAST_LESSON, newChoirState, PARROTS } from './jungle/ParrotChoir/rules';

interface SavedArrangement {
  version: 1;
  round: number;
  order: readonly number[];
}

export type ArrangementKind = 'nursery' | 'choir';

const ARRANGEMENT_KEYS: Readonly<Record<ArrangementKind, string>> = {
  nursery: 'quillmere-jungle-orchids-v1',
  choir: 'quillmere-jungle-choir-v1',
};
const SIZES: Readonly<Record<ArrangementKind, number>> = { nursery: POTS.length, choir: PARROTS.length };
const MOST_ROUNDS = 1_000_000;
const LONGEST_TEXT = 1024;

function validateArrangement(value: unknown, size: number): SavedArrangement | null {
  const { version, round, order } = fieldsOf<SavedArrangement>(value);
  if (version !== 1 || !isIndexBelow(round, MOST_ROUNDS + 1) || !Array.isArray(order)) return null;
  const isWhole = order.length === size && new Set(order).size === size;
  return isWhole && order.every(item => isIndexBelow(item, size))
    ? { version, round, order: [...order] }
    : null;
}

const readArrangement = (kind: ArrangementKind) =>
  validateArrangement(readRecord(ARRANGEMENT_KEYS[kind], LONGEST_TEXT), SIZES[kind]);

/** Whether the device has it now. */
function writeArrangement(kind: ArrangementKind, round: number, order: readonly (number | null)[]): boolean {
  const record = validateArrangement({ version: 1, round, order }, SIZES[kind]);
  return record !== null && writeRecord(ARRANGEMENT_KEYS[kind], record);
}

export const forgetArrangement = (kind: ArrangementKind) => forgetRecord(ARRANGEMENT_KEYS[kind]);

/** The garden as it was when its last bloom had been picked. */
export function restoreOrchids(): OrchidState | null {
  const saved = readArrangement('nursery');
  if (!saved) return null;
  const [all, whole] = [POTS.map(() => true), POTS.map(() => 1)];
  return {
    ...newOrchidState(saved.round),
    plants: saved.order,
    stock: POTS.map(() => false),
    shade: all,
    moisture: whole,
    pollinated: all,
    growth: whole,
    harvested: all,
    done: true,
  };
}

export function saveOrchids({ round, plants, done }: OrchidState): boolean {
  return done && writeArrangement('nursery', round, plants);
}

/** The choir in free play. */
export function restoreChoir(): ChoirState | null {
  const saved = readArrangement('choir');
  return saved && { ...newChoirState(saved.round), lesson: LAST_LESSON, phase: 'free', perches: saved.order };
}

export function saveChoir(choir: ChoirState): boolean {
  return isSettled(choir) && writeArrangement('choir', choir.round, choir.perches);
}
