// Looks up and formats the texts that the game shows and speaks. Each call reads the language from the settings, so a
// change of language takes effect at the next look-up.

import { DIRECTION_MARKS, PLACEHOLDER, SHELL_TEXTS } from './core/catalogRules';
import { type CatalogEntry, type CatalogKey, catalogs } from './core/locales';
import { settings } from './core/settings';

/** One text (or list, or record of texts) by language code. */
export type TextMap<T = string> = { readonly en: T; readonly [code: string]: T | undefined };

/** A catalog entry in every language. A language whose catalog has not been loaded has the English one. */
export function translations<K extends CatalogKey>(key: K): TextMap<CatalogEntry<K>> {
  const read = (_: unknown, code: string | symbol) =>
    typeof code === 'string' ? (catalogs.get(code) ?? catalogs.get('en')!)[key] : undefined;
  return new Proxy({}, { get: read }) as TextMap<CatalogEntry<K>>;
}

export function pickText<T>(map: TextMap<T>): T {
  return map[settings.language] ?? map.en;
}

/** One of the shell's texts, by name. An unknown name is returned as it is. */
export function mainText(name: string): string {
  const texts: Record<string, string> = pickText(translations(SHELL_TEXTS));
  return Object.hasOwn(texts, name) ? texts[name] : name;
}

/** Replaces each "{name}" by its value, marked off so that a value in another script keeps its own direction. */
export function fillTemplate(text: string, values: Record<string, unknown> = {}): string {
  return text.replace(PLACEHOLDER, (placeholder, name) =>
    Object.hasOwn(values, name)
      ? `\u2068${String(values[name]).replace(DIRECTION_MARKS, '')}\u2069`
      : placeholder,
  );
}

export function formatNumber(value: number, options: Intl.NumberFormatOptions = {}): string {
  return new Intl.NumberFormat(settings.language, options).format(value);
}
