// The catalogs built into the app, which of them are trusted, and the way from a device's language tags to
// one of them. Looking a text up is i18n's part.

import base from '../../locales/en.json';
import { LOCALES, legalTextsMatch, matchesReference } from './catalogRules';

export type Catalog = typeof base;
export type CatalogKey = keyof Catalog;

const CATALOG_FILES = import.meta.glob(['../../locales/*.json', '!../../locales/contexts.json'], {
  eager: true,
  import: 'default',
});

/** The accepted catalogs by code, the base one first as "en". */
export const catalogs: ReadonlyMap<string, Catalog> = acceptCatalogs(CATALOG_FILES);

/** Each language's own name for itself, by code. */
export const languageNames: ReadonlyMap<string, string> = new Map(
  [...catalogs.keys()].filter(code => code !== 'en').map(code => [code, ownName(code)]),
);

/** Takes the files whose code is a known language and whose texts keep the rules; drops the others. */
export function acceptCatalogs(files: Record<string, unknown>): Map<string, Catalog> {
  const accepted = new Map<string, Catalog>([['en', base]]);
  for (const path of Object.keys(files).sort()) {
    const code = path.slice(path.lastIndexOf('/') + 1).replace(/\.json$/, '');
    if (!LOCALES.includes(code)) continue;
    const catalog = files[path];
    if (matchesReference(base, catalog) && legalTextsMatch(base, code, catalog)) {
      accepted.set(code, catalog as Catalog);
    }
  }
  return accepted;
}

function ownName(code: string): string {
  try {
    return new Intl.DisplayNames([code], { type: 'language' }).of(code) ?? code;
  } catch {
    return code;
  }
}

export function isLocale(value: unknown): value is string {
  return typeof value === 'string' && catalogs.has(value);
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
