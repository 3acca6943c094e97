import { expect, test, vi } from 'vitest';
import {
  DEFAULT_SETTINGS,
  grantSticker,
  loadSettings,
  saveSettings,
  secureSticker,
  settings,
} from '../../src/core/settings';
import { deviceStorage } from './deviceStorage';

const KEY = 'quillmere-v1';
const store = deviceStorage();

function load(record: unknown) {
  store.set(KEY, typeof record === 'string' ? record : JSON.stringify(record));
  return loadSettings();
}

test('what is not stored, or cannot be read, falls back to the defaults', () => {
  expect(loadSettings()).toEqual(DEFAULT_SETTINGS);
  for (const text of ['{"sound":', 'null', '5', '[]']) expect(load(text), text).toEqual(DEFAULT_SETTINGS);
  vi.stubGlobal('localStorage', undefined);
  expect(loadSettings()).toEqual(DEFAULT_SETTINGS);
  settings.volume = 0.1;
  expect(saveSettings()).toBe(false);
});

test('each field is checked by itself', () => {
  const volumes = [1.7, -0.2, 0.3, '0.5', null].map(volume => load({ volume }).volume);
  expect(volumes).toEqual([1, 0, 0.3, 0.65, 0.65]);
  expect(load({ stickers: ['bubbles', 'bubbles', 'g-boat', 'G-BOAT', 'g--x', 5] }).stickers).toEqual([
    'bubbles',
    'g-boat',
  ]);
  expect(load({ sound: false, lookAround: 'no', analytics: 1 })).toMatchObject({
    sound: false,
    lookAround: true,
    analytics: false,
  });
});

test('a picked language stays, and "system" follows the device', () => {
  const device = DEFAULT_SETTINGS.language;
  const cases: [stored: object, languageChoice: string, language: string][] = [
    [{ language: 'en' }, 'en-GB', 'en-GB'],
    [{ language: 'en-US' }, 'en-US', 'en-US'],
    [{ language: 'en-US', languageChoice: 'en' }, 'en-GB', 'en-GB'],
    [{ language: 'en-US', languageChoice: 'system' }, 'system', device],
    [{ language: 'en-US', languageChoice: 'gone' }, 'en-US', 'en-US'],
    [{ language: 'constructor', languageChoice: '__proto__' }, 'system', device],
  ];
  for (const [stored, languageChoice, language] of cases) {
    expect(load(stored), JSON.stringify(stored)).toMatchObject({ languageChoice, language });
  }
});

test('after an unreadable record the next save still follows the device', () => {
  Object.assign(settings, load('{'), { sound: false });
  saveSettings();
  expect(JSON.parse(store.get(KEY)!).languageChoice).toBe('system');
});

test('a sticker is announced at every win and stored at the first', () => {
  settings.stickers = [];
  const heard: string[] = [];
  vi.stubGlobal('window', {
    dispatchEvent: (event: CustomEvent) => heard.push(`${event.type} ${event.detail}`),
  });
  grantSticker('g-boat');
  expect(loadSettings().stickers).toEqual(['g-boat']);
  store.clear();
  grantSticker('g-boat');
  expect(store.size).toBe(0);
  expect(heard).toEqual(['island:reward g-boat', 'island:reward g-boat']);

  secureSticker('garden');
  expect([loadSettings().stickers, settings.stickers]).toEqual([['g-boat', 'garden'], ['g-boat']]);
  grantSticker('garden');
  expect([loadSettings().stickers, heard.at(-1)]).toEqual([['g-boat', 'garden'], 'island:reward garden']);
});
