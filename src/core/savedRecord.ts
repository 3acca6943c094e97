// What an activity keeps on the device between visits, as JSON under its own key. Where the device refuses, play
// goes on with what is in memory.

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

/** Whether the device has stored it. */
export function writeRecord(key: string, value: unknown): boolean {
  try {
    localStorage.setItem(key, JSON.stringify(value));
    return true;
  } catch {
    return false;
  }
}

export function forgetRecord(key: string): void {
  try {
    localStorage.removeItem(key);
  } catch {
    // What cannot be removed is overwritten by the next one.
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
