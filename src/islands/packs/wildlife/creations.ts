// What the child has arranged in two games, kept on the device: the orchids in their pots and the parrots on their
// perches. Each is an order of all there are, with the round in which it was made.

import { fieldsOf, isIndexBelow, SavedRecord } from '../../../core/savedRecord';
import { newOrchidState, type OrchidState, POTS } from './jungle/OrchidNursery/rules';
import { type ChoirState, isSettled, LAST_LESSON, newChoirState, PARROTS } from './jungle/ParrotChoir/rules';

interface SavedArrangement {
  version: 1;
  round: number;
  order: readonly number[];
}

export type ArrangementKind = 'nursery' | 'choir';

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

const kept = (key: string, kind: ArrangementKind) =>
  new SavedRecord(key, { read: value => validateArrangement(value, SIZES[kind]), longest: LONGEST_TEXT });

const ARRANGEMENTS = {
  nursery: kept('quillmere-jungle-orchids-v1', 'nursery'),
  choir: kept('quillmere-jungle-choir-v1', 'choir'),
};

/** Whether the device has it now. */
function writeArrangement(kind: ArrangementKind, round: number, order: readonly (number | null)[]): boolean {
  const arrangement = validateArrangement({ version: 1, round, order }, SIZES[kind]);
  return arrangement !== null && ARRANGEMENTS[kind].save(arrangement);
}

export const forgetArrangement = (kind: ArrangementKind) => ARRANGEMENTS[kind].forget();

/** The garden as it was when its last bloom had been picked. */
export function restoreOrchids(): OrchidState | null {
  const saved = ARRANGEMENTS.nursery.load();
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
  const saved = ARRANGEMENTS.choir.load();
  return saved && { ...newChoirState(saved.round), lesson: LAST_LESSON, phase: 'free', perches: saved.order };
}

export function saveChoir(choir: ChoirState): boolean {
  return isSettled(choir) && writeArrangement('choir', choir.round, choir.perches);
}
