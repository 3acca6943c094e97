import { afterEach, expect, test } from 'vitest';
import { catalogs } from '../../src/core/locales';
import { settings } from '../../src/core/settings';
import { fillTemplate, formatNumber, mainText, pickText, translations } from '../../src/i18n';

afterEach(() => {
  settings.language = 'en-GB';
});

test('a text follows the language of the settings at each look-up', () => {
  const name = 'islands.packs.makers.content.07d3882b208c';
  catalogs.set('en-US', { ...catalogs.get('en')!, [name]: 'Color kitchen' });
  const dye = translations(name);
  const read = (language: string) => {
    settings.language = language;
    return [pickText(dye), pickText({ en: 'Hello', cs: 'Ahoj' })];
  };
  expect(read('en-GB')).toEqual(['Colour kitchen', 'Hello']);
  expect(read('en-US')).toEqual(['Color kitchen', 'Hello']);
  expect(read('cs')[1]).toBe('Ahoj');
  expect(dye.gone).toBe('Colour kitchen');
});

test('the shell reads its texts by name; an unknown name is returned as it is', () => {
  expect([mainText('start'), mainText('g-boat'), mainText('constructor')]).toEqual([
    'Start',
    'g-boat',
    'constructor',
  ]);
});

test('values in a text keep their own direction', () => {
  const template = pickText(translations('pearls.savedDesign'));
  expect(fillTemplate(template, { number: '\u202E3' })).toBe('Saved design \u20683\u2069');
  expect(fillTemplate(template)).toBe(template);
  expect(fillTemplate('{toString}', {})).toBe('{toString}');
});

test("numbers have the language's own digits and separators", () => {
  settings.language = 'en-US';
  expect(formatNumber(1234.5, { minimumFractionDigits: 2 })).toBe('1,234.50');
  settings.language = 'de';
  expect(formatNumber(1234.5)).toBe('1.234,5');
});
