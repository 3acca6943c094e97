// Saves what the child has arranged in a game, such as the order of its choir, with the round in which it was made.

import { fieldsOf, isIndexBelow, SavedRecord } from '../../../core/savedRecord';

interface SavedArrangement {
  version: 1;
  round: number;
  order: readonly number[];
}

const ARRANGEMENT_KEYS = {
  nursery: 'quillmere-jungle-orchids-v1',
  choir: 'quillmere-jungle-choir-v1',
};
type ArrangementKind = keyof typeof ARRANGEMENT_KEYS;

const MOST_ROUNDS = 1_000_000;
const LONGEST_TEXT = 1024;

const recordOf = (kind: ArrangementKind) =>
  new SavedRecord<unknown>(ARRANGEMENT_KEYS[kind], { longest: LONGEST_TEXT });
const records = { nursery: recordOf('nursery'), choir: recordOf('choir') };

export function readArrangement(kind: ArrangementKind, size: number): SavedArrangement | null {
  return validateArrangement(records[kind].load(), size);
}

/** Returns whether the arrangement was saved. */
export function writeArrangement(kind: ArrangementKind, arrangement: SavedArrangement | null): boolean {
  return arrangement !== null && records[kind].save(arrangement);
}

export function forgetArrangement(kind: ArrangementKind): void {
  records[kind].forget();
}

/** Null unless the order holds each number below `size` exactly once. */
export function validateArrangement(value: unknown, size: number): SavedArrangement | null {
  const { version, round, order } = fieldsOf<SavedArrangement>(value);
  if (version !== 1 || !isIndexBelow(round, MOST_ROUNDS + 1) || !Array.isArray(order)) return null;
  const isWhole = order.length === size && new Set(order).size === size;
  return isWhole && order.every(item => isIndexBelow(item, size))
    ? { version, round, order: [...order] }
    : null;
}
