// Makes `locales/contexts.json`, which tells translators where the code looks up the text of each key. A key that no
// code looks up at present points to the base catalog.

import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../setup.mjs';

export interface ContextEntry {
  source: string;
  line?: number;
  context: string;
}

const BASE = 'locales/en.json';
const LONGEST_EXCERPT = 150;

/** Notes on the names of games. */
const SIGNS: Record<string, string> = {
  'islands.fantasy.game.egg': 'a hearth that keeps a dragon’s egg warm until it hatches.',
  'islands.fantasy.game.bakery': 'a bakery whose oven is lit by a dragon’s embers.',
  'islands.fantasy.game.wings': 'the school where a young dragon learns to fly.',
  'islands.fantasy.game.spa': 'a warm spring where a dragon’s scales are washed and polished.',
  'islands.fantasy.game.forge': 'a smithy where gems are set into a crown.',
  'islands.fantasy.game.ferry': 'a boat that carries treasure chests across.',
  'islands.sky.game.g-cloud-weather': 'a kitchen where weather is mixed in a pot.',
  'islands.sky.game.g-cloud-sculpt': 'figures are put together from puffs of cloud.',
  'islands.sky.game.g-cloud-balloon': 'a post office whose parcels travel by balloon.',
  'islands.sky.game.g-cloud-bridges':
    'paths of rainbow from cloud to cloud. Nobody dies here: avoid what pets are said to cross.',
  'islands.sky.game.g-cloud-kites': 'a meadow where kites are decorated and flown.',
  'islands.sky.game.g-cloud-orchestra': 'the wind plays an organ of pipes.',
  'islands.sky.game.g-cotton-spinner': 'a machine that spins sugar into candyfloss.',
  'islands.sky.game.g-cotton-vines': 'climbing plants that grow sweets.',
  'islands.sky.game.g-cotton-build': 'builders of biscuit houses.',
  'islands.sky.game.g-cotton-groom': 'woolly animals that are washed, brushed and given a bow.',
  'islands.sky.game.g-cotton-carousel': 'a merry-go-round that plays the song its riders make.',
  'islands.sky.game.g-cotton-train': 'a little train that carries sweets.',
};

/** Notes on keys that aren't made from a file's name. */
const NOTES: Record<string, string> = {
  ...Object.fromEntries(Object.entries(SIGNS).map(([key, game]) => [key, `Name of a game: ${game}`])),
  'world.animatedIsland': 'Read out to blind users: what the picture of the map is, an island that moves.',
  'settings.system': 'First choice in the list of languages: the game follows the language of the device.',
  'pearls.savedDesign':
    'Name of a necklace in the gallery, read out to blind users. {number} is its place there, from 1 on.',
  'settings.language_save_error':
    'Shown to grown-ups under the list of languages when the device refuses to keep their choice.',
};

/** The entries of all keys. */
export function translatorContexts(keys: readonly string[]): Record<string, ContextEntry> {
  const files = [...readCode('src')].sort(([one], [other]) => (one < other ? -1 : 1));
  const base: File = [BASE, readFileSync(join(root, BASE), 'utf8')];
  const entryOf = (key: string): ContextEntry => {
    const [source, code] = files.find(([, code]) => names(code, key)) ?? base;
    if (NOTES[key]) return { source, context: NOTES[key] };
    const lines = code.split('\n');
    const line = lines.findIndex(text => names(text, key));
    return { source, line: line + 1, context: excerpt(lines, line) };
  };
  const hashed = keys.filter(key => !NOTES[key]);
  return Object.fromEntries([...hashed, ...Object.keys(NOTES)].map(key => [key, entryOf(key)]));
}

type File = [path: string, text: string];

function* readCode(folder: string): Generator<File> {
  for (const file of readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts')) continue;
    const path = join(folder, file);
    yield [path, readFileSync(join(root, path), 'utf8')];
  }
}

const names = (code: string, key: string) => code.includes(`'${key}'`) || code.includes(`"${key}"`);

/** A line of code, with as much of the following lines as there is room for. */
function excerpt(lines: readonly string[], from: number): string {
  let text = lines[from].trim().slice(0, LONGEST_EXCERPT);
  for (const line of lines.slice(from + 1)) {
    const longer = `${text}\n${line.trim()}`;
    if (!line.trim() || longer.length > LONGEST_EXCERPT) break;
    text = longer;
  }
  return text;
}
