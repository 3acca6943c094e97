// The translator's desk. `npm run texts -- sheet de` lays out translation/guide.txt, which tells what each
// text means, and translation/de.txt with the texts of the catalog as it stands. `npm run texts -- write de`
// checks the sheet, names every fault, and writes the catalog when there is none. `npm run texts -- contexts`
// writes the translators' notes on where each text is looked up.

import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { translatorContexts } from './contexts.ts';
import { type GuideGroup, type GuideText, readGuide, shapedLike, textsByPlace } from './guide.ts';
import { guideTexts, languageFaults, textFaults } from './languageFaults.ts';
import { LANGUAGES } from './languages.ts';
import { latinCatalog } from './serbianLatin.ts';

const DESK = 'translation';
const KINDS = `Each line: id [kind] English | what it means
cue     a gesture, spoken as an invitation while the help hand shows it
goal    the whole game in one sentence, spoken when the child asks for help
step    what to do now, or a kind answer to what the child did; spoken or read out
act     a short caption with a moving picture of the gesture, spoken while the finger does it
button  a word or two on a button, often its spoken name
name    like a sign over a door, on the map: short, 30 characters at most
smile   a line of charm: translate the smile, not the words
word    a single word or a short label
digit   a number word
adult   for parents
legal   for parents, to be translated fact for fact
`;

type Sheet = Map<string, string>;

const [task, code] = process.argv.slice(2);
const base = readJson('locales/en.json');
if (task !== 'contexts' && !(['sheet', 'write'].includes(task) && Object.hasOwn(LANGUAGES, code))) {
  stop([`Say "contexts", or "sheet" or "write" and one of: ${Object.keys(LANGUAGES).join(' ')}`]);
}
if (task === 'contexts') writeJson('contexts', translatorContexts(Object.keys(base)));
else if (task === 'sheet') laySheet();
else writeCatalog();

function laySheet() {
  mkdirSync(DESK, { recursive: true });
  writeFileSync(`${DESK}/guide.txt`, KINDS + readGuide(base).map(groupText).join(''));
  const sheet = `${DESK}/${code}.txt`;
  const catalog = `locales/${code}.json`;
  if (existsSync(sheet)) stop([`${sheet} is there already. Go on with it, or delete it first.`]);
  if (existsSync(catalog)) {
    const texts = textsByPlace(readJson(catalog));
    const lines = guideTexts(code, base).map(({ id, places }) => `${id} ${texts.get(places[0])}\n`);
    writeFileSync(sheet, lines.join(''));
  }
  console.log(`Read ${DESK}/guide.txt. Write ${sheet}, for each text a line: its id, a space, the text.`);
}

function groupText({ title, story, texts }: GuideGroup): string {
  const lines = texts.map(
    ({ id, kind, english, note }) => `${id} [${kind}] ${english}${note ? ` | ${note}` : ''}`,
  );
  return `\n# ${title}\n${story ? `> ${story}\n` : ''}${lines.join('\n')}\n`;
}

function writeCatalog() {
  const guide = guideTexts(code, base);
  const { sheet, faults } = readSheet(guide);
  const written = guide.filter(({ id }) => sheet.get(id));
  for (const text of written) {
    for (const reason of textFaults(code, text, sheet.get(text.id)!)) faults.push(`${text.id}: ${reason}`);
  }
  const missing = guide.filter(text => !written.includes(text)).map(({ id }) => id);
  if (missing.length > 0) faults.push(`${missing.length} texts are missing, from ${missing[0]} on`);
  if (faults.length > 0) stop(faults);

  const idByPlace = new Map(guide.flatMap(({ id, places }) => places.map(place => [place, id])));
  const english = textsByPlace(base);
  const catalog = shapedLike(base, place => sheet.get(idByPlace.get(place) ?? '') ?? english.get(place)!);
  const ties = languageFaults(code, base, catalog);
  if (ties.length > 0) stop(ties.map(({ place, reason }) => `${idByPlace.get(place) ?? place}: ${reason}`));
  const file = writeJson(code, catalog);
  if (code === 'sr-Cyrl') writeFileSync('locales/sr-Latn.json', latinCatalog(file)!);
}

function writeJson(name: string, content: object): string {
  const file = `${JSON.stringify(content, null, 2)}\n`;
  writeFileSync(`locales/${name}.json`, file);
  console.log(`locales/${name}.json is written.`);
  return file;
}

function readSheet(guide: GuideText[]): { sheet: Sheet; faults: string[] } {
  const sheet: Sheet = new Map();
  const faults: string[] = [];
  const ids = new Set(guide.map(({ id }) => id));
  for (const line of readFileSync(`${DESK}/${code}.txt`, 'utf8').split('\n')) {
    if (!line.trim() || line.startsWith('#')) continue;
    const [id, ...words] = line.trim().split(/\s+/);
    if (!ids.has(id)) faults.push(`${id}: no such text`);
    else if (sheet.has(id)) faults.push(`${id}: stands twice`);
    else sheet.set(id, withOwnApostrophe(words.join(' ').normalize('NFC')));
  }
  return { sheet, faults };
}

/** Keyboards and editors mix the two apostrophes; each language uses one. */
function withOwnApostrophe(text: string): string {
  const own = ["'", '’'].find(mark => LANGUAGES[code].marks.includes(mark));
  return own ? text.replace(/['’]/g, own) : text;
}

function readJson(file: string): object {
  return JSON.parse(readFileSync(file, 'utf8'));
}

function stop(faults: string[]): never {
  console.error(faults.join('\n'));
  process.exit(1);
}
