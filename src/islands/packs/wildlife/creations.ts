// What the child has arranged in a game, kept on the device: an order of all there are, with the round in which it was
// made.

import { fieldsOf, isIndexBelow, SavedRecord } from '../../../core/savedRecord';

interface Creation {
  version: 1;
  round: number;
  order: readonly number[];
}

const MOST_ROUNDS = 1_000_000;
const LONGEST_TEXT = 1024;

export class SavedArrangement {
  private readonly record: SavedRecord<Creation | null>;

  constructor(
    key: string,
    private readonly size: number,
  ) {
    this.record = new SavedRecord(key, { read: value => this.validate(value), longest: LONGEST_TEXT });
  }

  load(): Creation | null {
    return this.record.load();
  }

  /** Whether the device has it now. */
  save(round: number, order: readonly (number | null)[]): boolean {
    const creation = this.validate({ version: 1, round, order });
    return creation !== null && this.record.save(creation);
  }

  forget(): void {
    this.record.forget();
  }

  private validate(value: unknown): Creation | null {
    const { size } = this;
    const { version, round, order } = fieldsOf<Creation>(value);
    if (version !== 1 || !isIndexBelow(round, MOST_ROUNDS + 1) || !Array.isArray(order)) return null;
    const isWhole = order.length === size && new Set(order).size === size;
    return isWhole && order.every(item => isIndexBelow(item, size))
      ? { version, round, order: [...order] }
      : null;
  }
}
