// Every text that the game shows or speaks, in the language of the settings, which are read at each call: a
// change of language holds from the next look-up on.

import { DIRECTION_MARKS, PLACEHOLDER, SHELL_TEXTS } from './core/catalogRules';
import { type CatalogEntry, type CatalogKey, catalogs } from './core/locales';
import { settings } from './core/settings';

/** One text (or list, or record of texts) by language code. */
export type TextMap<T = string> = { readonly en: T; readonly [code: string]: T | undefined };

/** The entry under a key in every language; a language whose catalog has not been read has the base's. */
export function translations<K extends CatalogKey>(key: K): TextMap<CatalogEntry<K>> {
  const read = (_: unknown, code: string | symbol) =>
    typeof code === 'string' ? (catalogs.get(code) ?? catalogs.get('en')!)[key] : undefined;
  return new Proxy({}, { get: read }) as TextMap<CatalogEntry<K>>;
}

export function pickText<T>(map: TextMap<T>): T {
  return map[settings.language] ?? map.en;
}

/** A text of the shell's record by its field's name; a name that is no field reads as itself. */
export function mainText(name: string): string {
  const texts: Record<string, string> = pickText(translations(SHELL_TEXTS));
  return Object.hasOwn(texts, name) ? texts[name] : name;
}

/** Fills "{name}" from the values, each set apart from the direction of the text around it. */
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
