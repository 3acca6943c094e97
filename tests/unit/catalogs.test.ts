import { createHash } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import { expect, test } from 'vitest';
import base from '../../locales/en.json';
import { catalogFaults, readCatalogs } from '../../scripts/checkCatalogs';
import { translatorContexts } from '../../scripts/translation/contexts';
import { readGuide, textsByPlace } from '../../scripts/translation/guide';
import { textFaults } from '../../scripts/translation/languageFaults';
import { digitsOf } from '../../scripts/translation/newKeys';
import { toSerbianLatin } from '../../scripts/translation/serbianLatin';
import { catalogOf, layLanguage, layNewTexts, readSheets } from '../../scripts/translation/sheets';
import { breakable, FIRST_PARTS } from '../../src/shell/longNames';
import { english, german } from './smallCatalogs';

const texts = readCatalogs();

test("the game's catalogs have no faults", () => {
  expect(catalogFaults(texts)).toEqual([]);
});

test('a key ends in the hash of its English text, so that a changed text is noticed', () => {
  const bareDigits = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 12);
  const strays = Object.entries(base)
    .map(([key, value]) => ({ key, value, suffix: key.slice(key.lastIndexOf('.') + 1) }))
    .filter(({ suffix }) => /^[0-9a-f]{12}$/.test(suffix))
    .filter(({ value, suffix }) => ![digitsOf(value), bareDigits(String(value))].includes(suffix));
  // These texts have changed, but their keys have not, since translations already use them. A record that gets one more
  // text belongs here, too.
  expect(strays.map(({ key }) => key)).toEqual([
    'activities.Fireflies.ebc6832d74cd',
    'i18n.cd8719926d87',
    'islands.packs.fantasy.index.b641ac580498',
    'islands.packs.sky.index.a32d6d55581e',
    'islands.packs.sky.index.2324d55406c9',
  ]);
});

test('contexts.json tells translators where the code looks up each text now', () => {
  const contexts = JSON.parse(texts.contexts);
  expect(Object.keys(contexts).sort()).toEqual(Object.keys(base).sort());
  const now = translatorContexts(Object.keys(base));
  // One line that moves many would fill pages with what has changed.
  expect(isDeepStrictEqual(contexts, now), 'Run "npm run texts -- contexts"').toBe(true);
});

/**
 * Keys that no code looks up any more: names of sky games, which another table has now, and texts of removed buttons.
 */
const UNUSED = [
  'activities.Music.0913606a9037',
  'core.locales.32889a931b08',
  'islands.packs.sky.scenes.b92952e21eec',
  'islands.packs.sky.scenes.4dad35019e43',
  'islands.packs.sky.scenes.3baaa5442eb0',
  'islands.packs.sky.scenes.fc5bbe10479c',
  'islands.packs.sky.scenes.dd430a10c043',
  'islands.packs.sky.scenes.2d68fcbee6ee',
  'islands.packs.sky.scenes.ccf0264765af',
  'islands.packs.sky.scenes.c435c57c9707',
  'islands.packs.sky.scenes.03a8a5d7ee5c',
  'islands.packs.sky.scenes.f0616e328751',
  'islands.packs.sky.scenes.c26741bc871d',
  'islands.packs.sky.scenes.f8c2fdce7c75',
  'islands.packs.wildlife.WildlifeActivity.b021fc6a0fa3',
  'islands.underwater.PearlWorkshop.68e85649dbb2',
  'islands.underwater.UnderwaterScene.b021fc6a0fa3',
];

test('the code looks up every other text: one more here is a key that it names wrongly, or a text to take out', () => {
  const contexts: Record<string, { source: string }> = JSON.parse(texts.contexts);
  const unused = Object.keys(base).filter(key => contexts[key]?.source === 'locales/en.json');
  expect(unused).toEqual(UNUSED);
});

test('British English is the base, and American English respells colour and flavour only', () => {
  expect(texts['en-GB']).toBe(texts.en);
  const respelt = texts.en.replace(/(colour|flavour)(?!":)/gi, word => word.replace('our', 'or'));
  expect(texts['en-US']).toBe(respelt);
});

test('a faulty catalog is named with its key and the reason', () => {
  const [base, translated] = [english, german].map(catalog => JSON.stringify(catalog));
  const faults = (code: string, text: string) => catalogFaults({ en: base, contexts: '{}', [code]: text });
  const faulty = {
    ...german,
    'main.f5e92f7f38aa': ['eins'],
    'main.2acdf5b93a8a': '<b>Spiele</b>',
    'main.541d5e787725': undefined,
    'pearls.savedDesign': 'Muster {nummer}',
  };
  expect(faults('de', JSON.stringify(faulty))).toEqual([
    'de.json main.2acdf5b93a8a: holds "<" or ">"',
    'de.json main.541d5e787725: missing',
    'de.json main.f5e92f7f38aa: 1 items, not 3',
    'de.json pearls.savedDesign: has the placeholders "nummer", not "number"',
  ]);
  const one: [code: string, text: string, fault: string][] = [
    [
      'de',
      translated.replace('Completely free', 'Gratis'),
      'i18n.cd8719926d87 privacy: must read as in the base',
    ],
    ['it', '{', 'is no JSON'],
    ['dee', base, 'is named after no language of the game'],
    ['de', JSON.stringify(Object.fromEntries(Object.entries(german).reverse())), "out of the base's order"],
    ['en-US', base.replace('"Undo"', '"Don\'t"'), 'needs a true ’'],
    ['en-US', base.replace('"Undo"', '"Undo "'), 'has a space at an end'],
  ];
  for (const [code, text, fault] of one) {
    expect(faults(code, text), code).toEqual([expect.stringContaining(fault)]);
  }
});

test('all language faults of a catalog are listed at once', () => {
  const changed = {
    ...german,
    'core.gameHelp.1a0b97fc61d5': 'Tippe.',
    'main.2acdf5b93a8a': 'spiele anzeigen',
    'main.541d5e787725': 'Wie  geht das Spiel?',
    'main.34c1ff75a76d': 'Die nächste Insel',
    'main.f5e92f7f38aa': ['eins', 'zwei', 'zwei'],
    'pearls.savedDesign': 'Kette {number} gespeichert',
    'islands.packs.growing.content.16003e9917b4': 'Nimm Ihre Früchte vom Wagen',
    'islands.packs.growing.content.0d93b90d8825': 'Turn this way',
    'islands.packs.growing.content.84b087098684': 'Drück auf die “Bremse”',
    'islands.packs.growing.index.a87df71954d2': 'Das Dorf zwischen den alten Obstbäumen',
  };
  expect(catalogFaults({ en: JSON.stringify(english), de: JSON.stringify(changed) })).toEqual(
    [
      'main.f5e92f7f38aa 2: is the word of another digit too',
      'main.34c1ff75a76d: must read as in i18n.cd8719926d87 nextIsland',
      'core.gameHelp.1a0b97fc61d5: has "!" 0 times, not 1',
      'core.gameHelp.1a0b97fc61d5: must end in "!"',
      'main.2acdf5b93a8a: must begin with a capital',
      'main.541d5e787725: has a space too many',
      'islands.packs.growing.index.a87df71954d2: is 38 characters long, more than 30',
      'pearls.savedDesign: must have {number} at the end, after a space',
      'islands.packs.growing.content.16003e9917b4: has a word that this catalog avoids: Ihre',
      'islands.packs.growing.content.0d93b90d8825: reads as in English',
      'islands.packs.growing.content.84b087098684: has characters that this catalog never uses: “ (U+201C) ” (U+201D)',
    ].map(fault => `de.json ${fault}`),
  );
});

test('the marks of each script stand for the English ones', () => {
  const question = { id: '', kind: 'button', english: 'How do I play?', note: '', places: [''] };
  const sentence = { ...question, english: 'Use the bubble wand first.' };
  const faults = [
    textFaults('el', question, 'Πώς παίζεται;'),
    textFaults('es', question, '¿Cómo se juega?'),
    textFaults('ur', question, 'کیسے کھیلیں؟'),
    textFaults('th', sentence, 'ใช้ไม้เป่าฟองก่อนนะ'),
    textFaults('hi', sentence, 'पहले बुलबुले की छड़ी लें।'),
    textFaults('ja', sentence, 'さきに、あわのつえをつかおう。'),
  ];
  expect(faults.flat()).toEqual([]);
  expect(textFaults('es', question, 'Cómo se juega?')).toEqual(['has "¿" and "?" unlike often']);
  expect(textFaults('th', sentence, 'ใช้ไม้เป่าฟองก่อนนะ.')).not.toEqual([]);
});

test('the guide holds every text that is translated, each in one line', () => {
  const lines = readGuide(base).flatMap(group => group.texts);
  const places = lines.flatMap(line => line.places);
  expect(lines.filter(line => line.places.length === 0)).toEqual([]);
  expect([...places].sort()).toEqual(
    [...textsByPlace(base).keys()].filter(place => place !== 'i18n.cd8719926d87 name').sort(),
  );
});

test('Serbian in Latin letters is made from the Cyrillic', () => {
  expect(toSerbianLatin('Љубичаста џунгла, ЊАМ! Нађи Ђурђу и жуту шкољку {number}')).toBe(
    'Ljubičasta džungla, NJAM! Nađi Đurđu i žutu školjku {number}',
  );
  const stale = catalogFaults({ ...texts, 'sr-Cyrl': texts.de, 'sr-Latn': texts.en });
  expect(stale).toContainEqual(expect.stringContaining('sr-Latn.json is not the Latin form'));
});

test('a text that a catalog lacks is asked for, and no catalog is written without it', () => {
  const { 'main.2acdf5b93a8a': _, ...lacking } = german;
  const sheet = layLanguage('de', english, lacking);
  const id = sheet.match(/^(\S+) $/m)![1];
  const faultsOf = (text: string) =>
    catalogOf('de', english, readSheets(text, english, 'de').sheets.get('de')!).faults;
  expect(faultsOf(sheet)).toEqual([`1 texts are missing, from ${id} on`]);
  expect(faultsOf(sheet.replace(`${id} `, `${id} undefined`))).toContainEqual(
    expect.stringContaining('undefined'),
  );
  const whole = readSheets(layLanguage('de', english, german), english, 'de').sheets.get('de')!;
  expect(catalogOf('de', english, whole)).toEqual({ catalog: german, faults: [] });
});

test('a new text is asked for once, with a line for each language that lacks it', () => {
  const { 'main.2acdf5b93a8a': _, ...older } = german;
  const sheet = layNewTexts(english, new Map(Object.entries({ de: older, fr: german, nl: older })));
  expect(sheet).toMatch(/^# \S+ \[button\] Show games.*\nde \nnl \n$/);
  const { sheets, faults } = readSheets(sheet.replace('de ', 'de Spiele zeigen'), english);
  expect(faults).toEqual([]);
  expect([...sheets.get('de')!.values()]).toEqual(['Spiele zeigen']);
  expect(readSheets(sheet.replace('Show', 'Hide'), english).faults).toHaveLength(2);
});

test('a name that is too long for a phone can break where its parts meet', () => {
  const names = readGuide(base)
    // Without these two lands, which no island shows yet.
    .filter(({ title }) => !/Dinosaur Valley|Polar Bay/.test(title))
    .flatMap(group => group.texts)
    .filter(({ kind }) => kind === 'name');
  const codes = Object.keys(texts).filter(code => code !== 'contexts');
  const parted = codes.flatMap(code => {
    const catalog = textsByPlace(JSON.parse(texts[code]));
    // A new name may still wait for its translation.
    const translated = names.flatMap(({ places }) => catalog.get(places[0]) ?? []);
    const words = translated.flatMap(name => breakable(name, code).split(/[ -]/));
    return words.map(word => ({ code, word }));
  });
  const tooLong = /[\p{Script=Latin}\p{Script=Greek}\p{Script=Cyrillic}]{15}/u;
  expect(
    parted.filter(({ word }) => tooLong.test(word)),
    'Add their first parts to FIRST_PARTS',
  ).toEqual([]);
  const firstParts = new Set(
    parted.map(({ code, word }) => `${code} ${word.split('\u00AD')[0]}`.toLowerCase()),
  );
  const unused = Object.entries(FIRST_PARTS).flatMap(([code, parts]) =>
    parts.split(' ').filter(part => !firstParts.has(`${code} ${part}`.toLowerCase())),
  );
  expect(unused).toEqual([]);
});
