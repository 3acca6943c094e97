// Writes the sheets that translators fill in, reads them, and makes catalogs from them. All as text: `index.ts` reads
// and writes the files.

import { type GuideText, readGuide, shapedLike, textsByPlace } from './guide.ts';
import { guideTexts, languageFaults, textFaults } from './languageFaults.ts';
import { LANGUAGES } from './languages.ts';

/** A language's texts by their ids in the guide. */
export type Sheet = Map<string, string>;

export interface ReadSheets {
  /** By the code of the language. */
  sheets: Map<string, Sheet>;
  faults: string[];
}

/**
 * The texts that a catalog has. A text that it lacks in one place is taken from another place with the same English.
 */
export function sheetOf(code: string, base: object, catalog: object): Sheet {
  const texts = textsByPlace(catalog);
  const sheet: Sheet = new Map();
  for (const { id, places } of guideTexts(code, base)) {
    const place = places.find(found => texts.has(found));
    if (place) sheet.set(id, texts.get(place)!);
  }
  return sheet;
}

/** The sheet of a language: a line for each text, with its id first. A missing text is an id alone. */
export function layLanguage(code: string, base: object, catalog: object): string {
  const sheet = sheetOf(code, base, catalog);
  return guideTexts(code, base)
    .map(({ id }) => `${id} ${sheet.get(id) ?? ''}\n`)
    .join('');
}

/** The sheet of new texts: for each text that some languages lack, a line with the code of each of them. */
export function layNewTexts(base: object, catalogs: Map<string, object>): string {
  const lacking = new Map<string, string[]>();
  for (const [code, catalog] of catalogs) {
    const sheet = sheetOf(code, base, catalog);
    for (const { id } of guideTexts(code, base)) {
      if (!sheet.has(id)) lacking.set(id, [...(lacking.get(id) ?? []), code]);
    }
  }
  return readGuide(base)
    .flatMap(({ texts }) => texts)
    .filter(({ id }) => lacking.has(id))
    .map(text => `# ${guideLine(text)}\n${lacking.get(text.id)!.join(' \n')} \n`)
    .join('\n');
}

export function guideLine({ id, kind, english, note }: GuideText): string {
  return `${id} [${kind}] ${english}${note ? ` | ${note}` : ''}`;
}

/** Reads the sheet of the language `only`, or else the sheet of new texts. */
export function readSheets(text: string, base: object, only?: string): ReadSheets {
  const sheets = new Map((only ? [only] : Object.keys(LANGUAGES)).map(code => [code, new Map() as Sheet]));
  const guide = readGuide(base).flatMap(({ texts }) => texts);
  const faults: string[] = [];
  let heading = '';
  for (const line of text.split('\n').map(found => found.trim())) {
    if (line.startsWith('#')) heading = guide.find(found => line === `# ${guideLine(found)}`)?.id ?? line;
    if (!line || line.startsWith('#')) continue;
    const [first, ...words] = line.split(/\s+/);
    const [code, id] = only ? [only, first] : [first, heading];
    const sheet = sheets.get(code);
    if (!sheet) faults.push(`${first}: no such language`);
    else if (!guide.some(found => found.id === id)) faults.push(`${id}: no such text`);
    else if (sheet.has(id)) faults.push(`${id}: stands twice${only ? '' : ` for ${code}`}`);
    else sheet.set(id, withOwnApostrophe(code, words.join(' ').normalize('NFC')));
  }
  return { sheets, faults };
}

/** Corrects the apostrophe: keyboards and editors mix the two forms, but each language uses only one. */
function withOwnApostrophe(code: string, text: string): string {
  const own = ["'", '’'].find(mark => LANGUAGES[code].marks.includes(mark));
  return own ? text.replace(/['’]/g, own) : text;
}

/** Makes the catalog from a sheet, and lists all that is wrong with it. */
export function catalogOf(code: string, base: object, sheet: Sheet): { catalog: object; faults: string[] } {
  const guide = guideTexts(code, base);
  const english = textsByPlace(base);
  const idByPlace = new Map(guide.flatMap(({ id, places }) => places.map(place => [place, id])));
  const catalog = shapedLike(base, place => sheet.get(idByPlace.get(place) ?? '') || english.get(place)!);

  const missing = guide.filter(({ id }) => !sheet.get(id)).map(({ id }) => id);
  const faults = guide
    .filter(({ id }) => !missing.includes(id))
    .flatMap(text => textFaults(code, text, sheet.get(text.id)!).map(reason => `${text.id}: ${reason}`));
  if (missing.length > 0) faults.push(`${missing.length} texts are missing, from ${missing[0]} on`);
  if (faults.length > 0) return { catalog, faults };
  const ties = languageFaults(code, base, catalog);
  return { catalog, faults: ties.map(({ place, reason }) => `${idByPlace.get(place) ?? place}: ${reason}`) };
}
