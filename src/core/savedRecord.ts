// A record that the game keeps on the device between visits, as JSON under its own key. The game may be open in several
// windows: each writes only what has changed in it, into what is stored at that moment. If the device refuses to store
// a value, it is kept in memory.

import { type Join, whole } from './joins';

interface RecordOptions<T> {
  /** Makes a valid value of whatever `readRecord` returns. */
  read?(stored: unknown): T;
  /** How a change is merged into what another window has stored; by default it replaces that. */
  join?: Join;
  /** The most characters that a stored text may have to be read. */
  longest?: number;
}

/** The texts that the device refused to store, by key. */
const unsaved = new Map<string, string>();

export class SavedRecord<T> {
  /** The value that this window last read or wrote, as JSON. */
  private known?: string;

  constructor(
    private readonly key: string,
    private readonly options: RecordOptions<T> = {},
  ) {}

  load(): T {
    const { read = stored => stored as T, longest } = this.options;
    const refused = unsaved.get(this.key);
    if (refused) return read(JSON.parse(refused));
    const value = read(readRecord(this.key, longest));
    this.known = JSON.stringify(value);
    return value;
  }

  /** Whether another window has stored something since this one last read or wrote. */
  get outdated(): boolean {
    try {
      return ![null, this.known].includes(localStorage.getItem(this.key));
    } catch {
      return false;
    }
  }

  /** Returns whether the device has stored the value. An unchanged value is not written again. */
  save(value: T): boolean {
    const text = JSON.stringify(value);
    if (text !== this.known && !this.write(text)) {
      unsaved.set(this.key, text);
      return false;
    }
    unsaved.delete(this.key);
    this.known = text;
    return true;
  }

  private write(text: string): boolean {
    const { key, known } = this;
    const { join = whole } = this.options;
    try {
      const stored = localStorage.getItem(key);
      const alone = stored === null || stored === known;
      const joined = () => join(readRecord(key), known && JSON.parse(known), JSON.parse(text));
      localStorage.setItem(key, alone ? text : JSON.stringify(joined()));
      return true;
    } catch {
      return false;
    }
  }

  /** Removes the record from the device, unless another window has changed it since. */
  forget(): void {
    const { known } = this;
    unsaved.delete(this.key);
    if (JSON.stringify(this.load()) !== known) return;
    try {
      localStorage.removeItem(this.key);
      this.load();
    } catch {
      // A record that can't be removed is overwritten by the next save.
    }
  }
}

/**
 * The stored value: undefined if there is none or an empty text, null if it can't be read or has more than `longest`
 * characters.
 */
export function readRecord(key: string, longest = Number.POSITIVE_INFINITY): unknown {
  try {
    const stored = localStorage.getItem(key);
    if (!stored) return undefined;
    return stored.length > longest ? null : JSON.parse(stored);
  } catch {
    return null;
  }
}

/** The fields of an unknown value; none if it isn't a record. */
export function fieldsOf<T>(value: unknown): { [K in keyof T]?: unknown } {
  return typeof value === 'object' && value !== null ? value : {};
}

/** Whether a stored value is a whole number from 0 to `count` - 1. */
export function isIndexBelow(value: unknown, count: number): value is number {
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) < count;
}
