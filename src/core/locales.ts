// The languages that the game offers, the reading of their catalogs, and the way from a device's language tags
// to one of them. Looking a text up is i18n's part.

import base from '../../locales/en.json';
import { LOCALES, legalTextsMatch, matchesReference } from './catalogRules';

export type Catalog = typeof base;
export type CatalogKey = keyof Catalog;
/** A text, or a list or a record of texts. */
export type CatalogEntry<Key extends CatalogKey = CatalogKey> = Catalog[Key];

/** Each language's file. The build has checked them all by the rules below, so every one may be offered. */
const CATALOG_FILES = catalogFiles(
  import.meta.glob<string>(['../../locales/*.json', '!../../locales/{en,en-GB,contexts}.json'], {
    eager: true,
    query: '?url',
    import: 'default',
  }),
);

/** The catalogs read so far, by code. British English is the base word for word, so it needs no file. */
export const catalogs = new Map<string, Catalog>([
  ['en', base],
  ['en-GB', base],
]);

const OFFERED = ['en-GB', ...CATALOG_FILES.keys()].sort();

let names: ReadonlyMap<string, string> | undefined;

/** Each language's own name for itself, by code. The browser takes its time to tell them, so the start does without. */
export function languageNames(): ReadonlyMap<string, string> {
  names ??= new Map(OFFERED.map(code => [code, ownName(code)]));
  return names;
}

export function catalogFiles(addresses: Record<string, string>): Map<string, string> {
  return new Map(
    Object.entries(addresses)
      .map(([path, address]): [string, string] => [path.replace(/^.*\/|\.json$/g, ''), address])
      .filter(([code]) => LOCALES.includes(code)),
  );
}

/** The catalogs on their way, by code. */
const awaited = new Map<string, Promise<void>>();

/** Reads the language's texts. Gives the language to speak then: English where they don't come or are faulty. */
export async function readCatalog(code: string): Promise<string> {
  const address = CATALOG_FILES.get(code);
  if (address && !catalogs.has(code)) {
    const way = awaited.get(code) ?? fetchCatalog(code, address);
    awaited.set(code, way);
    await way;
    awaited.delete(code);
  }
  return catalogs.has(code) ? code : 'en';
}

async function fetchCatalog(code: string, address: string): Promise<void> {
  try {
    const text = await (await fetch(address)).text();
    const catalog = JSON.parse(text, (_, entry) => (typeof entry === 'string' ? joinMarks(entry) : entry));
    if (isTrusted(code, catalog)) catalogs.set(code, catalog);
  } catch {}
}

/** Some languages set a space before a mark, and no line may begin with one. */
function joinMarks(text: string): string {
  return text.replace(/ (?=[!?:;])/g, '\u00A0');
}

export function isTrusted(code: string, catalog: unknown): catalog is Catalog {
  return matchesReference(base, catalog) && legalTextsMatch(base, code, catalog);
}

function ownName(code: string): string {
  try {
    return new Intl.DisplayNames([code], { type: 'language' }).of(code) ?? code;
  } catch {
    return code;
  }
}

export function isLocale(value: unknown): value is string {
  return typeof value === 'string' && (value === 'en' || OFFERED.includes(value));
}

/** The accepted catalog for the first of the device's languages that has one. */
export function pickLocale(tags: readonly string[]): string {
  for (const tag of tags) {
    if (!parseTag(tag)) continue;
    const code = normalizeLocale(tag);
    if (isLocale(code)) return code;
    if (code === 'nn' && isLocale('nb')) return 'nb';
  }
  return 'en';
}

/** The code under which a catalog for the tag would stand, whether there is one or not. */
export function normalizeLocale(tag: unknown): string {
  const locale = parseTag(tag);
  if (!locale) return 'en-GB';
  const { language, script, region = '' } = locale;
  switch (language) {
    case 'en':
      return region === 'US' ? 'en-US' : 'en-GB';
    case 'zh':
      if (script) return script === 'Hant' ? 'zh-Hant' : 'zh-Hans';
      return ['TW', 'HK', 'MO'].includes(region) ? 'zh-Hant' : 'zh-Hans';
    case 'sr':
      return script === 'Latn' ? 'sr-Latn' : 'sr-Cyrl';
    case 'pt':
      return region === 'BR' ? 'pt-BR' : 'pt-PT';
    case 'no':
      return 'nb';
    default:
      return language;
  }
}

function parseTag(tag: unknown): Intl.Locale | null {
  if (typeof tag !== 'string') return null;
  // Old systems still report Hebrew and Indonesian by their withdrawn codes.
  const modern = tag
    .replaceAll('_', '-')
    .replace(/^iw(?=-|$)/i, 'he')
    .replace(/^in(?=-|$)/i, 'id');
  try {
    return new Intl.Locale(modern);
  } catch {
    return null;
  }
}

export function textDirection(code: string): 'rtl' | 'ltr' {
  return ['ar', 'he', 'fa', 'ur'].includes(normalizeLocale(code)) ? 'rtl' : 'ltr';
}
