// Merges a change made in this window into what another window has stored since.

/** Returns what to store after this window changed `before` to `now`. All are plain JSON; `stored` may be damaged. */
export type Join = (stored: unknown, before: unknown, now: unknown) => unknown;

/** This window's value replaces the stored one. */
export const whole: Join = (_stored, _before, now) => now;

/**
 * Joins a record field by field, or a list place by place. A field that this window hasn't changed stays as it is
 * stored, even if only a newer release understands it.
 */
export function byField(joins: Record<string, Join> = {}, others = whole): Join {
  return (stored, before, now) => {
    if (!isRecord(now) || !isRecord(stored) || Array.isArray(stored) !== Array.isArray(now)) return now;
    const joined = structuredClone(stored);
    const old = isRecord(before) ? before : {};
    for (const [name, value] of Object.entries(now)) {
      if (JSON.stringify(value) === JSON.stringify(old[name])) continue;
      joined[name] = (joins[name] ?? others)(joined[name], old[name], value);
    }
    return joined;
  };
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

/**
 * Joins a collection: entries removed in this window go, entries added in it come last. `read` returns the entries that
 * this release understands, `trim` as many of them as there is room for. Damaged entries and those of a newer release
 * stay at the front and take up no room.
 */
export function byEntry<T = unknown>(
  read: (entries: unknown[]) => T[] = entries => entries as T[],
  trim = (entries: T[]) => entries,
): Join {
  return (stored, before, now) => {
    if (!Array.isArray(stored)) return now;
    const foreign = stored.filter(entry => read([entry]).length === 0);
    const [there, old, own] = [stored.flatMap(entry => read([entry])), before, now].map(textsOf);
    const kept = there.filter(entry => own.includes(entry) || !old.includes(entry));
    const added = own.filter(entry => !old.includes(entry) && !there.includes(entry));
    return [...foreign, ...trim([...kept, ...added].map(entry => JSON.parse(entry)))];
  };
}

const textsOf = (list: unknown): string[] =>
  Array.isArray(list) ? list.map(entry => JSON.stringify(entry)) : [];
