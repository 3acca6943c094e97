// How a change that was made in one window comes into what another window has stored meanwhile.

/** Gives what is to be stored after a change from `before` to `now`. All are plain JSON; `stored` may be anything. */
export type Join = (stored: unknown, before: unknown, now: unknown) => unknown;

/** The latest work takes the place of the one before. */
export const whole: Join = (_stored, _before, now) => now;

/**
 * Each field by itself, and each place of a list. What has not changed stays as it is stored, even where only a newer
 * release understands it.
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
 * A collection: entries that were taken away go, and those that were added come last. `read` gives the entries that this
 * release understands, `trim` as many of them as there is room for. Damaged entries and those of a newer release are kept
 * before the others and not counted.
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
