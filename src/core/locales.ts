// The languages that the game offers: loads their catalogs of texts, and picks one for a device's language tags.
// `i18n.ts` looks the texts up.

import base from '../../locales/en.json';
import { LOCALES, legalTextsMatch, matchesReference } from './catalogRules';

export type Catalog = typeof base;
export type CatalogKey = keyof Catalog;
/** A text, or a list or a record of texts. */
export type CatalogEntry<Key extends CatalogKey = CatalogKey> = Catalog[Key];

/** The address of each language's catalog, by code. The build has checked them all, so every one may be offered. */
const CATALOG_FILES = catalogFiles(
  import.meta.glob<string>(['../../locales/*.json', '!../../locales/{en,en-GB,contexts}.json'], {
    eager: true,
    query: '?url',
    import: 'default',
  }),
);

/** The catalogs loaded so far, by code. British English is the same as the base, so it needs no file. */
export const catalogs = new Map<string, Catalog>([
  ['en', base],
  ['en-GB', base],
]);

const OFFERED = ['en-GB', ...CATALOG_FILES.keys()].sort();

let names: ReadonlyMap<string, string> | undefined;

/** Each language's own name for itself, by code. Browsers are slow to tell them, so they are made at the first call. */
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

/** The catalogs being loaded, by code. */
const catalogLoads = new Map<string, Promise<void>>();

/** Loads a language's texts. Returns the language to speak, which is English if the texts don't come or are faulty. */
export async function readCatalog(code: string): Promise<string> {
  const address = CATALOG_FILES.get(code);
  if (address && !catalogs.has(code)) {
    const load = catalogLoads.get(code) ?? fetchCatalog(code, address);
    catalogLoads.set(code, load);
    await load;
    catalogLoads.delete(code);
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

/** Some languages put a space before "!", "?", ":" and ";": makes it one at which no line breaks. */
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

/** The code of the first of the device's languages that the game offers, or English. */
export function pickLocale(tags: readonly string[]): string {
  for (const tag of tags) {
    if (!parseTag(tag)) continue;
    const code = normalizeLocale(tag);
    if (isLocale(code)) return code;
    if (code === 'nn' && isLocale('nb')) return 'nb';
  }
  return 'en';
}

/** The code that a catalog for this language tag has, whether the game offers it or not. */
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
