import { afterEach, beforeEach, vi } from 'vitest';

/** Stands in for the browser's storage. Returns the stored texts by key. It is emptied before each test. */
export function deviceStorage(): Map<string, string> {
  const records = new Map<string, string>();
  beforeEach(() => {
    records.clear();
    vi.stubGlobal('localStorage', {
      getItem: (key: string) => records.get(key) ?? null,
      setItem: (key: string, value: string) => records.set(key, value),
      removeItem: (key: string) => records.delete(key),
    });
  });
  afterEach(() => {
    vi.unstubAllGlobals();
  });
  return records;
}
