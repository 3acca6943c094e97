// What the game keeps on the device between visits, each record as JSON under its own key. Tablets open the game in
// several windows: each of them writes only what has changed in it, into what is stored at that moment. Where the device
// refuses, play goes on with what is in memory.

import { type Join, whole } from './joins';

interface Kept<T> {
  /** Makes the best of whatever was stored, see `readRecord`. */
  read?(stored: unknown): T;
  join?: Join;
  /** In characters. */
  longest?: number;
}

/** What the device has refused, by key. */
const unsaved = new Map<string, string>();

export class SavedRecord<T> {
  /** What this window has last read or written. */
  private known?: string;

  constructor(
    private readonly key: string,
    private readonly kept: Kept<T> = {},
  ) {}

  load(): T {
    const { read = stored => stored as T, longest } = this.kept;
    const refused = unsaved.get(this.key);
    if (refused) return read(JSON.parse(refused));
    const value = read(readRecord(this.key, longest));
    this.known = JSON.stringify(value);
    return value;
  }

  /** Whether another window has stored something since. */
  get outdated(): boolean {
    try {
      return ![null, this.known].includes(localStorage.getItem(this.key));
    } catch {
      return false;
    }
  }

  /** Whether the device has it now. What has not changed since it was last read or saved is not written. */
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
    const { join = whole } = this.kept;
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

  /** What another window has stored meanwhile stays. */
  forget(): void {
    const { known } = this;
    unsaved.delete(this.key);
    if (JSON.stringify(this.load()) !== known) return;
    try {
      localStorage.removeItem(this.key);
      this.load();
    } catch {
      // What cannot be removed is overwritten by the next one.
    }
  }
}

/** Whatever was stored: undefined when nothing was, null when it cannot be read or has more characters than told. */
export function readRecord(key: string, longest = Number.POSITIVE_INFINITY): unknown {
  try {
    const stored = localStorage.getItem(key);
    if (stored === null) return undefined;
    return stored.length > longest ? null : JSON.parse(stored);
  } catch {
    return null;
  }
}

/** The fields of an unknown value, none for what is no record. */
export function fieldsOf<T>(value: unknown): { [K in keyof T]?: unknown } {
  return typeof value === 'object' && value !== null ? value : {};
}

/** Whether a stored number is one of the first `count`, from 0 on. */
export function isIndexBelow(value: unknown, count: number): value is number {
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) < count;
}
