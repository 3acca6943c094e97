// Checks the catalogs in `locales/` at each build. The running game ignores a faulty catalog and speaks English
// instead, so here every fault is named, with its file and key, and stops the build.

import { readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import type { Plugin } from 'vite';
import { entryFaults, LOCALES, legalFaults } from '../src/core/catalogRules.ts';
import { textsByPlace } from './translation/guide.ts';
import { languageFaults } from './translation/languageFaults.ts';
import { latinCatalog } from './translation/serbianLatin.ts';

const FOLDER = new URL('../locales/', import.meta.url);
const BASE = 'en';
const TRANSLATORS_NOTES = 'contexts';
const STALE_LATIN =
  'sr-Latn.json is not the Latin form of sr-Cyrl.json: run "npm run texts -- write sr-Cyrl"';

type Entries = Record<string, unknown>;

export function checkCatalogs(): Plugin {
  return {
    name: 'check-catalogs',
    buildStart() {
      const faults = catalogFaults(readCatalogs());
      if (faults.length > 0) this.error(`The catalogs hold faults.\n${faults.join('\n')}`);
    },
  };
}

/** The text of every catalog file, by code. */
export function readCatalogs(folder = FOLDER): Record<string, string> {
  const files = readdirSync(folder).filter(file => file.endsWith('.json'));
  return Object.fromEntries(
    files.map(file => [basename(file, '.json'), readFileSync(new URL(file, folder), 'utf8')]),
  );
}

/** All faults of the catalogs, each with its file, its key and the reason. `texts` are the files' contents, by code. */
export function catalogFaults(texts: Record<string, string>): string[] {
  const base = JSON.parse(texts[BASE]) as Entries;
  return Object.entries(texts)
    .filter(([code]) => code !== TRANSLATORS_NOTES)
    .flatMap(([code, text]) => oneCatalogFaults(base, code, text).map(fault => `${code}.json ${fault}`))
    .concat(texts['sr-Latn'] === latinCatalog(texts['sr-Cyrl']) ? [] : [STALE_LATIN]);
}

function oneCatalogFaults(base: Entries, code: string, text: string): string[] {
  if (code !== BASE && !LOCALES.includes(code)) return ['is named after no language of the game'];
  let catalog: Entries;
  try {
    catalog = JSON.parse(text);
  } catch (error) {
    return [`is no JSON: ${(error as Error).message}`];
  }
  const faults = [...entryFaults(base, catalog), ...legalFaults(base, code, catalog)];
  if (faults.length > 0) return faults;
  return [
    ...orderFaults(base, catalog),
    ...(/^en\b/.test(code) ? englishFaults(catalog) : []),
    ...languageFaults(code, base, catalog).map(({ place, reason }) => `${place}: ${reason}`),
  ];
}

/** Keys and fields must have the same order as in the base, so that two catalogs can be read side by side. */
function orderFaults(base: Entries, catalog: Entries, place = ''): string[] {
  const keys = Object.keys(catalog);
  const stray = Object.keys(base).findIndex((key, i) => key !== keys[i]);
  if (stray >= 0) return [`${place}${keys[stray]}: out of the base's order`];
  return Object.entries(base).flatMap(([key, entry]) =>
    typeof entry === 'object' ? orderFaults(entry as Entries, catalog[key] as Entries, `${key} `) : [],
  );
}

function englishFaults(catalog: Entries): string[] {
  return [...textsByPlace(catalog)].flatMap(([place, text]) => {
    const faults = [];
    if (text !== text.trim()) faults.push(`${place}: has a space at an end`);
    if (/[\r\n]/.test(text)) faults.push(`${place}: runs over more than one line`);
    if (/'|\.\.\./.test(text)) faults.push(`${place}: needs a true ’ or …`);
    return faults;
  });
}
