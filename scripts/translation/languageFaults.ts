// Checks the language of a catalog whose shape is sound: letters, punctuation, words, and texts that must be alike.
// Lists all faults at once, each with its place.

import { SHELL_TEXTS } from '../../src/core/catalogRules.ts';
import { type GuideText, readGuide, textsByPlace } from './guide.ts';
import { LANGUAGES, type Language } from './languages.ts';

interface Fault {
  place: string;
  reason: string;
}

const PRODUCT_NAME = `${SHELL_TEXTS} name`;
const GATE_WORDS = 'main.f5e92f7f38aa';

const LONGEST_NAME = 30;
const LONGEST_WORDMARK = 18;
const WITHOUT_WORD_SPACES = ['ja', 'ko', 'th', 'zh-Hans', 'zh-Hant'];

/** For punctuation marks of other scripts, the English mark that they stand for. */
const COMMON_MARKS: Record<string, string> = {
  '。': '.',
  '।': '.',
  '۔': '.',
  '！': '!',
  '？': '?',
  '؟': '?',
  '：': ':',
  '（': '(',
  '）': ')',
};
const COUNTED_MARKS = ['!', '?', '…', ':', '(', ')'];

export function languageFaults(code: string, base: object, catalog: object): Fault[] {
  if (!Object.hasOwn(LANGUAGES, code)) return [];
  const texts = textsByPlace(catalog);
  return [...productNameFaults(base, texts), ...gateFaults(texts), ...tieFaults(code, base, texts)].concat(
    guideTexts(code, base).flatMap(guideText => {
      const place = guideText.places[0];
      return textFaults(code, guideText, texts.get(place)!).map(reason => ({ place, reason }));
    }),
  );
}

/** The texts of the base that this language must translate. */
export function guideTexts(code: string, base: object): GuideText[] {
  return readGuide(base)
    .flatMap(group => group.texts)
    .filter(({ places }) => places.length > 0)
    .filter(({ kind }) => kind !== 'legal' || LANGUAGES[code].translatesLegalTexts);
}

function productNameFaults(base: object, texts: Map<string, string>): Fault[] {
  const kept = texts.get(PRODUCT_NAME) === textsByPlace(base).get(PRODUCT_NAME);
  return kept ? [] : [{ place: PRODUCT_NAME, reason: 'must read as in the base' }];
}

/** The parents' gate shows three of the nine number words, so each must be a single word, and no two may be alike. */
function gateFaults(texts: Map<string, string>): Fault[] {
  const words = [...texts].filter(([place]) => place.startsWith(`${GATE_WORDS} `));
  const earlier = new Set<string>();
  return words.flatMap(([place, word]) => {
    const reason = earlier.has(word)
      ? 'is the word of another digit too'
      : word.includes(' ')
        ? 'must be one word'
        : '';
    earlier.add(word);
    return reason ? [{ place, reason }] : [];
  });
}

/** The same English text must have the same translation everywhere. */
function tieFaults(code: string, base: object, texts: Map<string, string>): Fault[] {
  const firstPlaces = new Map<string, string>();
  return [...textsByPlace(base)].flatMap(([place, english]) => {
    const first = firstPlaces.get(english) ?? place;
    firstPlaces.set(english, first);
    const free = first === PRODUCT_NAME || LANGUAGES[code].agrees?.includes(english);
    return free || texts.get(place) === texts.get(first)
      ? []
      : [{ place, reason: `must read as in ${first}` }];
  });
}

/** Lists what is wrong with a single text. */
export function textFaults(code: string, { english, kind, places }: GuideText, text: string): string[] {
  const language = LANGUAGES[code];
  const faults: string[] = [];
  const refuse = (wrong: boolean, reason: string) => wrong && faults.push(reason);

  refuse(text !== text.normalize('NFC'), 'has marks apart from their letters (not NFC)');
  refuse(/^ | $| {2}/.test(text), 'has a space too many');
  refuse(/\bundefined\b/.test(text), 'holds "undefined", the word for a lost text');
  const strange = kind === 'legal' ? [] : strangeCharacters(language, english, text);
  refuse(strange.length > 0, `has characters that this catalog never uses: ${strange.join(' ')}`);
  const banned = bannedWord(code, english, text);
  refuse(banned !== null, `has a word that this catalog avoids: ${banned}`);
  refuse(
    text === english &&
      !language.sameAsEnglish?.includes(english) &&
      /\p{Script=Latin}/u.test(language.letters),
    'reads as in English',
  );

  if (kind !== 'legal') {
    faults.push(...markFaults(code, english, text));
    refuse(/…+ ?\p{Lu}/u.test(text), 'goes on with a capital after "…"');
  }
  const first = text.match(/\p{L}/u)?.[0] ?? '';
  refuse(/\p{Ll}/u.test(first) && /^\p{Lu}/u.test(english), 'must begin with a capital');
  refuse(/\p{Lu}/u.test(first) && /^\p{Ll}/u.test(english), 'must begin with a small letter');

  if (english.includes('{number}')) {
    const inPlace = code === 'nl' ? / \{number\} /.test(text) : / \{number\}$/.test(text);
    refuse(!inPlace, `must have {number} ${code === 'nl' ? 'in the middle' : 'at the end'}, after a space`);
  }
  if (kind === 'name') {
    const isWordmark = places[0].endsWith(' wordmark');
    const longest = isWordmark ? LONGEST_WORDMARK : LONGEST_NAME;
    const length = [...new Intl.Segmenter(code).segment(text)].length;
    refuse(length > longest, `is ${length} characters long, more than ${longest}`);
    const free = isWordmark || language.properNames?.includes(english);
    refuse(
      !free && !hasCapitals(language, text),
      `must have a capital on ${language.names === 'every word' ? 'every word' : 'its first word alone'}`,
    );
  }
  return faults;
}

function strangeCharacters(language: Language, english: string, text: string): string[] {
  const checked = text
    .replace('{number}', '')
    .replace(english.includes('3D') && !language.spellsThree ? '3D' : '', '');
  const letters = new RegExp(`[${language.letters}]`, 'u');
  return [...new Set(checked)]
    .filter(character => character !== ' ' && !language.marks.includes(character) && !letters.test(character))
    .map(
      character =>
        `${character} (U+${character.codePointAt(0)!.toString(16).toUpperCase().padStart(4, '0')})`,
    );
}

function bannedWord(code: string, english: string, text: string): string | null {
  const { banned, mayBreakBan } = LANGUAGES[code];
  if (!banned || mayBreakBan?.includes(english)) return null;
  const pattern = WITHOUT_WORD_SPACES.includes(code) ? banned : `(?<!\\p{L})(?:${banned})(?!\\p{L})`;
  // The words must also be found with a capital at the start of a sentence.
  const uncapped = text.replace(/(?<=^[¡¿]?|[.!?…] [¡¿]?)\p{Lu}/gu, letter => letter.toLowerCase());
  return (text.match(new RegExp(pattern, 'u')) ?? uncapped.match(new RegExp(pattern, 'u')))?.[0] ?? null;
}

function markFaults(code: string, english: string, text: string): string[] {
  const { abbreviates, exclaims, marks } = LANGUAGES[code];
  const expected = exclaims?.includes(english)
    ? `${english}!`
    : abbreviates?.includes(english)
      ? `${english}.`
      : english;
  const found = inCommonMarks(code, text);
  const count = (string: string, mark: string) => string.split(mark).length - 1;
  const faults = COUNTED_MARKS.filter(mark => count(found, mark) !== count(expected, mark)).map(
    mark => `has "${mark}" ${count(found, mark)} times, not ${count(expected, mark)}`,
  );
  const end = (string: string) => string.match(/[.!?…:)]$/)?.[0] ?? '';
  const expectedEnd = code === 'th' ? end(expected).replace('.', '') : end(expected);
  if (end(found) !== expectedEnd)
    faults.push(expectedEnd ? `must end in "${expectedEnd}"` : 'must end without a mark');
  for (const [opening, closing] of ['¡!', '¿?']) {
    if (marks.includes(opening) && count(text, opening) !== count(text, closing)) {
      faults.push(`has "${opening}" and "${closing}" unlike often`);
    }
  }
  return faults;
}

function inCommonMarks(code: string, text: string): string {
  const common = text.replace(/[。।۔！？؟：（）]/g, mark => COMMON_MARKS[mark]);
  if (code === 'el') return common.replaceAll(';', '?');
  return code.startsWith('zh') ? common.replaceAll('……', '…') : common;
}

function hasCapitals({ names }: Language, name: string): boolean {
  const [, ...later] = name.split(/[ -]/);
  if (names === 'first word') return !later.some(word => /^\p{Lu}/u.test(word));
  if (names === 'every word') return !later.some(word => /^\p{Ll}/u.test(word) && word !== 've');
  return true;
}
