// Reads `guide.txt`, which lists each English text once, with its meaning, and finds the places in the base catalog
// that have this text. So translators write each text only once, and need no keys.

import { readFileSync } from 'node:fs';

export interface GuideText {
  /** The text's group and its number there, such as "boat.3". */
  id: string;
  kind: string;
  english: string;
  note: string;
  places: string[];
}

export interface GuideGroup {
  title: string;
  story: string;
  texts: GuideText[];
}

type Entry = string | { [key: string]: Entry };

/** All texts of a catalog by their place: the key, then the fields or numbers that lead to the text. */
export function textsByPlace(catalog: object): Map<string, string> {
  const texts = new Map<string, string>();
  const visit = (entry: Entry, place: string) => {
    if (typeof entry === 'string') texts.set(place, entry);
    else for (const [key, inner] of Object.entries(entry)) visit(inner, place ? `${place} ${key}` : key);
  };
  visit(catalog as Entry, '');
  return texts;
}

/** Makes a catalog with the same shape and order as the base. `text` returns the text for each place. */
export function shapedLike(base: object, text: (place: string) => string): object {
  const build = (entry: Entry, place: string): unknown => {
    if (typeof entry === 'string') return text(place);
    const inside = (key: string) => build(entry[key], place ? `${place} ${key}` : key);
    if (Array.isArray(entry)) return Object.keys(entry).map(inside);
    return Object.fromEntries(Object.keys(entry).map(key => [key, inside(key)]));
  };
  return build(base as Entry, '') as object;
}

export function readGuide(base: object): GuideGroup[] {
  const places = [...textsByPlace(base)];
  const groups: GuideGroup[] = [];
  let name = '';
  for (const line of readFileSync(new URL('./guide.txt', import.meta.url), 'utf8').split('\n')) {
    const group = groups.at(-1);
    if (line.startsWith('# ')) {
      name = line.slice(2).split(' ')[0];
      groups.push({ title: line.slice(2), story: '', texts: [] });
    } else if (group && line.startsWith('> ')) {
      group.story = line.slice(2);
    } else if (group && line) {
      const parts = line.match(/^(\w+): (.+?)(?: @ (.+?))?(?: \| (.+))?$/);
      if (!parts) throw new Error(`guide.txt has a line without "kind: English text": ${line}`);
      const [, kind, english, where = '', note = ''] = parts;
      group.texts.push({
        id: `${name}.${group.texts.length + 1}`,
        kind,
        english,
        note,
        places: places
          .filter(([place, text]) => text === english && place.endsWith(where))
          .map(([place]) => place),
      });
    }
  }
  return groups;
}
