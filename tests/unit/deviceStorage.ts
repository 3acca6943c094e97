import { afterEach, beforeEach, vi } from 'vitest';

/** What the device keeps, by key: nothing when a test begins. */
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
