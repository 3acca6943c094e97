import { expect, test, vi } from 'vitest';
import base from '../../locales/en.json';
import { matchesReference, placeholderNames } from '../../src/core/catalogRules';
import {
  catalogFiles,
  catalogs,
  isTrusted,
  languageNames,
  normalizeLocale,
  pickLocale,
  readCatalog,
  textDirection,
} from '../../src/core/locales';

test('a language tag of the device leads to the code of a catalog', () => {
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

test('only files named after a language of the game are its catalogs', () => {
  const paths = ['ar', 'en', 'contexts', 'constructor', 'zh-Hans'].map(code => `../../locales/${code}.json`);
  const files = catalogFiles(Object.fromEntries(paths.map(path => [path, `assets/${path.at(-6)}`])));
  expect([...files]).toEqual([
    ['ar', 'assets/r'],
    ['zh-Hans', 'assets/s'],
  ]);
});

test('a catalog is read once, and only when it keeps the rules; without it English is spoken', async () => {
  const american = { ...base, 'i18n.cd8719926d87': { ...base['i18n.cd8719926d87'], start: 'Go !' } };
  const answers = [
    () => Promise.reject(new Error('offline')),
    () => Response.json({}, { status: 404 }),
    () => new Response('<!doctype html>'),
    () => Response.json({ ...american, 'settings.system': ' ' }),
  ];
  const fetch = vi.fn();
  vi.stubGlobal('fetch', fetch);
  for (const answer of answers) {
    fetch.mockImplementationOnce(answer);
    expect(await readCatalog('en-US')).toBe('en');
  }
  fetch.mockImplementationOnce(() => Response.json(american));
  expect(await readCatalog('en-US')).toBe('en-US');
  expect(await readCatalog('en-US')).toBe('en-US');
  expect(await readCatalog('en-GB')).toBe('en-GB');
  expect(fetch).toHaveBeenCalledTimes(5);
  expect(catalogs.get('en-US')?.['i18n.cd8719926d87'].start, 'no line may begin with the mark').toBe(
    'Go\u00A0!',
  );
  vi.unstubAllGlobals();
});

test('only the Czech catalog may translate the legal texts', () => {
  const shell = { ...base['i18n.cd8719926d87'], privacyText: 'Bez reklam.' };
  const catalog = { ...base, 'i18n.cd8719926d87': shell };
  expect(['cs', 'fr'].map(code => isTrusted(code, catalog))).toEqual([true, false]);
});

test("a text, a list and a record can't stand in for one another", () => {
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

test('every language except the base is offered, by its own name', () => {
  expect(languageNames().get('en-GB')).toBe('British English');
  expect(languageNames().has('en')).toBe(false);
});
