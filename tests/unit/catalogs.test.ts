import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import base from '../../locales/en.json';
import { catalogFaults, readCatalogs } from '../../scripts/checkCatalogs';

const texts = readCatalogs();

test('the catalogs that ship keep every rule', () => {
  expect(catalogFaults(texts)).toEqual([]);
});

test('a key ends in the digits of its English text, so a changed text is noticed', () => {
  const digits = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 12);
  const strays = Object.entries(base)
    .map(([key, value]) => ({ key, value, suffix: key.slice(key.lastIndexOf('.') + 1) }))
    .filter(({ suffix }) => /^[0-9a-f]{12}$/.test(suffix))
    .filter(({ value, suffix }) => ![digits(JSON.stringify(value)), digits(String(value))].includes(suffix));
  // These keep the digits of an earlier text: a key never changes once translations stand under it.
  expect(strays.map(({ key }) => key)).toEqual([
    'activities.Fireflies.ebc6832d74cd',
    'i18n.cd8719926d87',
    'islands.packs.fantasy.index.b641ac580498',
    'islands.packs.sky.index.a32d6d55581e',
    'islands.packs.sky.index.2324d55406c9',
  ]);
});

test('British English is the base, and American English respells colour and flavour only', () => {
  expect(texts['en-GB']).toBe(texts.en);
  const respelt = texts.en.replace(/(colour|flavour)(?!":)/gi, word => word.replace('our', 'or'));
  expect(texts['en-US']).toBe(respelt);
});

test('a faulty catalog is named with its key and the reason', () => {
  const faults = (code: string, text: string) =>
    catalogFaults({ en: texts.en, contexts: '{}', [code]: text });
  const german = {
    ...base,
    'main.f5e92f7f38aa': ['eins'],
    'main.2acdf5b93a8a': '<b>Spiele</b>',
    'main.541d5e787725': undefined,
    'pearls.savedDesign': 'Muster {nummer}',
  };
  expect(faults('de', JSON.stringify(german))).toEqual([
    'de.json main.2acdf5b93a8a: holds "<" or ">"',
    'de.json main.541d5e787725: missing',
    'de.json main.f5e92f7f38aa: 1 items, not 9',
    'de.json pearls.savedDesign: has the placeholders "nummer", not "number"',
  ]);
  const one: [code: string, text: string, fault: string][] = [
    [
      'fr',
      texts.en.replace('Completely free', 'Gratuit'),
      'i18n.cd8719926d87 privacy: must read as in the base',
    ],
    ['it', '{', 'is no JSON'],
    ['dee', texts.en, 'is named after no language of the game'],
    ['nl', JSON.stringify(Object.fromEntries(Object.entries(base).reverse())), "out of the base's order"],
    ['pl', texts.en.replace('"Undo"', '"Cofnij "'), 'has a space at an end'],
    ['en-US', texts.en.replace('"Undo"', '"Don\'t"'), 'needs a true ’'],
  ];
  for (const [code, text, fault] of one) {
    expect(faults(code, text), code).toEqual([expect.stringContaining(fault)]);
  }
});
