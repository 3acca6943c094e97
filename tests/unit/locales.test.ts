import { expect, test } from 'vitest';
import base from '../../locales/en.json';
import { matchesReference, placeholderNames } from '../../src/core/catalogRules';
import {
  acceptCatalogs,
  languageNames,
  normalizeLocale,
  pickLocale,
  textDirection,
} from '../../src/core/locales';

test('a tag of the device leads to the code of a catalog', () => {
  const codes = {
    'iw-IL': 'he',
    in: 'id',
    'no-NO': 'nb',
    'de-AT': 'de',
    'zh-HK': 'zh-Hant',
    'zh-Hans-HK': 'zh-Hans',
    zh_TW: 'zh-Hant',
    'sr-RS': 'sr-Cyrl',
    'sr-Latn-RS': 'sr-Latn',
    pt: 'pt-PT',
    'pt-BR': 'pt-BR',
    'en-AU': 'en-GB',
    'en-US': 'en-US',
    '': 'en-GB',
    'not a tag': 'en-GB',
  };
  for (const [tag, code] of Object.entries(codes)) expect(normalizeLocale(tag), tag).toBe(code);
  expect(normalizeLocale(undefined)).toBe('en-GB');
});

test("the first of the device's languages that has a catalog is taken", () => {
  expect(pickLocale(['fil', 'not a tag', 'en-US', 'en-GB'])).toBe('en-US');
  expect(pickLocale(['constructor', 'cy'])).toBe('en');
  expect(pickLocale([])).toBe('en');
});

test('text runs from the right in Arabic, Hebrew and Urdu', () => {
  expect(['ar-EG', 'iw', 'ur', 'en', 'de'].map(textDirection)).toEqual(['rtl', 'rtl', 'rtl', 'ltr', 'ltr']);
});

test('catalogs are taken whole or not at all', () => {
  const legal = {
    ...base,
    'i18n.cd8719926d87': { ...base['i18n.cd8719926d87'], privacyText: 'Bez reklam.' },
  };
  const accepted = acceptCatalogs({
    'locales/sv.json': { ...base, 'settings.system': ' ' },
    'locales/fr.json': legal,
    'locales/cs.json': legal,
    'locales/ar.json': Object.fromEntries(Object.entries(base).reverse()),
    'locales/contexts.json': base,
    'locales/constructor.json': base,
  });
  expect([...accepted.keys()]).toEqual(['en', 'ar', 'cs']);
});

test('a text, a list and a record stand in only for their like', () => {
  const cases: [base: unknown, value: unknown, matches: boolean][] = [
    ['Fish & chips', 'Poisson & frites', true],
    ['{b} of {a}', '{a}: {b}', true],
    ['{a}', '{a} {a}', false],
    ['{a}', 'a', false],
    ['a', 'a\u200F', false],
    ['a', ['a'], false],
    [['a', 'b'], ['c', 'd'], true],
    [['a', 'b'], ['c'], false],
    [{ a: 'a', b: ['b'] }, { b: ['d'], a: 'c' }, true],
    [{ a: 'a' }, { a: 'c', b: 'd' }, false],
    [{ a: 'a' }, { b: 'd' }, false],
    [{ 0: 'a' }, ['a'], false],
    [{ a: 'a' }, null, false],
    [undefined, 'a', false],
  ];
  for (const [entry, value, matches] of cases) {
    expect(matchesReference(entry, value), JSON.stringify([entry, value])).toBe(matches);
  }
  expect(placeholderNames('{b} {a1} {a1} {1a} { c }')).toBe('a1,a1,b');
});

test('every language but the base is offered by its own name', () => {
  expect(languageNames.get('en-GB')).toBe('British English');
  expect(languageNames.has('en')).toBe(false);
});
