// The languages that may have a catalog of texts, and the rules that compare a catalog with the base one, which is
// English. Pure, because the build checks the catalogs by the same rules as the page.

/** Every language that a catalog may be written in. */
export const LOCALES: readonly string[] = (
  'en-GB en-US de fr es it pt-PT pt-BR nl pl uk ro hu el sv da nb fi bg ' +
  'hr sr-Cyrl sr-Latn ru cs sk ar he hi bn ur zh-Hans zh-Hant ja ko id vi th tr'
).split(' ');

/** The key of the record that holds the shell's texts by name. */
export const SHELL_TEXTS = 'i18n.cd8719926d87';

const LEGAL_TEXTS = ['name', 'analyticsDescription', 'privacy', 'privacyText'];

/** Invisible characters that change the direction of the text around them. */
export const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

export const PLACEHOLDER = /\{([A-Za-z][A-Za-z0-9_]*)\}/g;

type Structure = Record<string, unknown>;

/** The names of a text's placeholders, sorted and joined by commas; a repeated one is listed again. */
export function placeholderNames(text: string): string {
  return Array.from(text.matchAll(PLACEHOLDER), match => match[1])
    .sort()
    .join(',');
}

/** Whether the value has the same shape as the base's entry, and holds only texts that may be shown. */
export function matchesReference(base: unknown, value: unknown): boolean {
  return entryFaults(base, value).next().done === true;
}

/** Lists why the value can't stand in for the base's entry: each fault as its place in the entry, then the reason. */
export function* entryFaults(base: unknown, value: unknown, place = ''): Generator<string> {
  if (typeof base === 'string') {
    const reason = textFault(base, value);
    if (reason) yield `${place}: ${reason}`;
  } else if (Array.isArray(base)) {
    if (!Array.isArray(value)) yield `${place}: must be a list`;
    else if (value.length !== base.length) yield `${place}: ${value.length} items, not ${base.length}`;
    else for (const [i, item] of base.entries()) yield* entryFaults(item, value[i], `${place}[${i}]`);
  } else if (isRecord(base)) {
    if (!isRecord(value)) yield `${place}: must be a record`;
    else yield* recordFaults(base, value, place);
  } else {
    yield `${place}: the base has no such entry`;
  }
}

function* recordFaults(base: Structure, value: Structure, place: string): Generator<string> {
  const inside = (key: string) => (place ? `${place} ${key}` : key);
  for (const key of Object.keys(value)) {
    if (!Object.hasOwn(base, key)) yield `${inside(key)}: the base has no such entry`;
  }
  for (const [key, entry] of Object.entries(base)) {
    if (Object.hasOwn(value, key)) yield* entryFaults(entry, value[key], inside(key));
    else yield `${inside(key)}: missing`;
  }
}

function textFault(base: string, value: unknown): string | null {
  if (typeof value !== 'string') return 'must be a text';
  if (!value.trim()) return 'is blank';
  if (/[<>]/.test(value)) return 'holds "<" or ">"';
  if (value.search(DIRECTION_MARKS) >= 0) return 'holds a mark of text direction';
  if (placeholderNames(value) !== placeholderNames(base)) {
    return `has the placeholders "${placeholderNames(value)}", not "${placeholderNames(base)}"`;
  }
  return null;
}

/** Whether the legal texts are the same as in the base. Only the Czech catalog may have its own. */
export function legalTextsMatch(base: Structure, code: string, catalog: unknown): boolean {
  return legalFaults(base, code, catalog).length === 0;
}

export function legalFaults(base: Structure, code: string, catalog: unknown): string[] {
  if (code === 'cs') return [];
  const expected = base[SHELL_TEXTS] as Structure;
  const found = isRecord(catalog) ? catalog[SHELL_TEXTS] : null;
  return LEGAL_TEXTS.filter(field => !isRecord(found) || found[field] !== expected[field]).map(
    field => `${SHELL_TEXTS} ${field}: must read as in the base`,
  );
}

function isRecord(value: unknown): value is Structure {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
