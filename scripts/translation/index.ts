// The tool for translators:
//
//   npm run texts -- sheet de    writes translation/de.txt, with the German texts to edit, and guide.txt beside it,
//                                which tells what each text means
//   npm run texts -- write de    checks the edited sheet, and writes the catalog if it has no faults
//   npm run texts -- sheet new   writes a sheet of all new texts, with a line for each language that lacks one
//   npm run texts -- write new   the same as "write de" for that sheet, and removes texts that the base no longer has
//   npm run texts -- contexts    writes locales/contexts.json, which tells where the code looks up each text

import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { translatorContexts } from './contexts.ts';
import { type GuideGroup, readGuide } from './guide.ts';
import { LANGUAGES } from './languages.ts';
import { keyFor, textsWithoutKey, withText } from './newKeys.ts';
import { latinCatalog } from './serbianLatin.ts';
import { catalogOf, guideLine, layLanguage, layNewTexts, readSheets, type Sheet, sheetOf } from './sheets.ts';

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

const [task, code, file] = process.argv.slice(2);
let base = readCatalog('en');
const known = code === 'new' || Object.hasOwn(LANGUAGES, code ?? '');
if (task === 'contexts') writeContexts();
else if (task === 'sheet' && known) laySheet();
else if (task === 'write' && known) writeCatalogs();
else stop([`Say "contexts", or "sheet" or "write" and "new" or one of: ${Object.keys(LANGUAGES).join(' ')}`]);

function laySheet() {
  const sheet = `${DESK}/${code}.txt`;
  if (existsSync(sheet)) stop([`${sheet} is there already. Go on with it, or delete it first.`]);
  if (code === 'new') keyNewTexts();
  const text = code === 'new' ? layNewTexts(base, catalogs()) : layLanguage(code, base, readCatalog(code));
  if (!text) stop(['Every language has every text.']);
  mkdirSync(DESK, { recursive: true });
  writeFileSync(`${DESK}/guide.txt`, KINDS + readGuide(base).map(groupText).join(''));
  writeFileSync(sheet, text);
  const mark = code === 'new' ? 'the code of its language' : 'its id';
  console.log(`Read ${DESK}/guide.txt. In ${sheet}, write each text after ${mark} and a space.`);
}

/** Adds texts to the base catalog that only the guide has yet. */
function keyNewTexts() {
  const texts = textsWithoutKey(base);
  if (texts.length === 0) return;
  if (!file || !existsSync(file)) {
    stop([...texts, 'No catalog has these texts. Name the file that shows them: sheet new src/….ts']);
  }
  console.log('Look them up by:');
  for (const english of texts) {
    const key = keyFor(file, english);
    base = withText(base, key, english);
    console.log(`'${key}' ${english}`);
  }
  writeJson('en', base);
}

function groupText({ title, story, texts }: GuideGroup): string {
  return `\n# ${title}\n${story ? `> ${story}\n` : ''}${texts.map(guideLine).join('\n')}\n`;
}

function writeCatalogs() {
  const path = `${DESK}/${code}.txt`;
  if (code !== 'new' && !existsSync(path)) stop([`Lay the sheet first: sheet ${code}`]);
  const text = existsSync(path) ? readFileSync(path, 'utf8') : '';
  const { sheets, faults } = readSheets(text, base, code === 'new' ? undefined : code);
  const written = [...sheets].map(([language, sheet]): [string, object] => {
    const kept: Sheet = code === 'new' ? sheetOf(language, base, readCatalog(language)) : new Map();
    const { catalog, faults: found } = catalogOf(language, base, new Map([...kept, ...sheet]));
    faults.push(...found.map(fault => (code === 'new' ? `${language} ${fault}` : fault)));
    return [language, catalog];
  });
  if (faults.length > 0) stop(faults);
  for (const [language, catalog] of written) writeJson(language, catalog);
  if (sheets.has('sr-Cyrl')) write('sr-Latn', latinCatalog(readFileSync('locales/sr-Cyrl.json', 'utf8'))!);
  if (code !== 'new') return;
  const english = readFileSync('locales/en.json', 'utf8');
  write('en-GB', english);
  write(
    'en-US',
    english.replace(/(colour|flavour)(?!":)/gi, word => word.replace('our', 'or')),
  );
  writeContexts();
  rmSync(path, { force: true });
}

function writeContexts() {
  writeJson('contexts', translatorContexts(Object.keys(base)));
}

function catalogs(): Map<string, object> {
  return new Map(Object.keys(LANGUAGES).map(language => [language, readCatalog(language)]));
}

/** The catalog's content. Empty for a new language, which has no catalog yet. */
function readCatalog(name: string): object {
  const path = `locales/${name}.json`;
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : {};
}

function writeJson(name: string, content: object) {
  write(name, `${JSON.stringify(content, null, 2)}\n`);
}

function write(name: string, text: string) {
  writeFileSync(`locales/${name}.json`, text);
  console.log(`locales/${name}.json is written.`);
}

function stop(faults: string[]): never {
  console.error(faults.join('\n'));
  process.exit(1);
}
