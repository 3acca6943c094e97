// Gives a key to a new text, which only has a line in the guide so far. The key is made of the file that shows the text
// and a hash of the English text, so that a changed text gets a new key.

import { createHash } from 'node:crypto';
import { readGuide } from './guide.ts';

/** The English texts that only the guide has. */
export function textsWithoutKey(base: object): string[] {
  const texts = readGuide(base).flatMap(group => group.texts);
  return texts.filter(({ places }) => places.length === 0).map(({ english }) => english);
}

/** "src/activities/Memory/index.ts" gives "activities.Memory". */
export function keyFor(file: string, english: string): string {
  const module = file.replace(/^src\/|(\/index)?\.ts$/g, '').replaceAll('/', '.');
  return `${module}.${digitsOf(english)}`;
}

/** The hash of a text, or of a list or a record of texts. */
export function digitsOf(entry: unknown): string {
  return createHash('sha256').update(JSON.stringify(entry)).digest('hex').slice(0, 12);
}

/** The base catalog with one more text, which comes after the others of the same file. */
export function withText(base: object, key: string, english: string): object {
  const entries = Object.entries(base);
  const file = key.slice(0, key.lastIndexOf('.') + 1);
  const last = entries.map(([other]) => other.startsWith(file)).lastIndexOf(true);
  entries.splice(last < 0 ? entries.length : last + 1, 0, [key, english]);
  return Object.fromEntries(entries);
}
