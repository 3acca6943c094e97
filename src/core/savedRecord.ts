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

export class SavedRecord<T> {
  /** What this window has last read or written. */
  private known?: string;

  constructor(
    private readonly key: string,
    private readonly kept: Kept<T> = {},
  ) {}

  load(): T {
    const { read = stored => stored as T, longest } = this.kept;
    const value = read(readRecord(this.key, longest));
    this.known = JSON.stringify(value);
    return value;
  }

  /** Whether the device has it now. What has not changed since it was last read or saved is not written. */
  save(value: T): boolean {
    const text = JSON.stringify(value);
    if (text === this.known) return true;
    try {
      const stored = localStorage.getItem(this.key);
      const alone = stored === null || stored === this.known;
      localStorage.setItem(this.key, alone ? text : JSON.stringify(this.joined(value)));
    } catch {
      return false;
    }
    this.known = text;
    return true;
  }

  private joined(value: T): unknown {
    const { join = whole } = this.kept;
    return join(readRecord(this.key), this.known && JSON.parse(this.known), value);
  }

  /** What another window has stored meanwhile stays. */
  forget(): void {
    const { known } = this;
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
