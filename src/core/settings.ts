// The family's choices and the stickers won: one live record, kept on the device.

import { type ActivityId, isActivityId } from './activityIds';
import { byEntry, byField } from './joins';
import { isLocale, pickLocale } from './locales';
import { nativeShell } from './nativeShell';
import { fieldsOf, readRecord, SavedRecord } from './savedRecord';

export interface Settings {
  /** The code of the catalog in use. */
  language: string;
  /** What was picked: "system" follows the device, a code stays. */
  languageChoice: string;
  sound: boolean;
  /** 0 to 1. */
  volume: number;
  /** The activities' camera follows the device's tilt. */
  lookAround: boolean;
  /** Consent to the gameplay counters. */
  analytics: boolean;
  reducedMotion: boolean;
  /** In the order of winning. */
  stickers: ActivityId[];
}

declare global {
  interface WindowEventMap {
    'island:reward': CustomEvent<ActivityId>;
  }
}

const STORAGE_KEY = 'quillmere-v1';

export const DEFAULT_SETTINGS: Readonly<Settings> = {
  language: pickLocale(nativeShell.preferredLanguages()),
  languageChoice: 'system',
  sound: true,
  volume: 0.65,
  lookAround: true,
  analytics: false,
  reducedMotion: globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false,
  stickers: [],
};

const record = new SavedRecord(STORAGE_KEY, {
  read: settingsFrom,
  join: byField({ stickers: byEntry() }),
});

export const settings: Settings = record.load();

/** What is stored now, by whichever window. */
export const loadSettings = () => settingsFrom(readRecord(STORAGE_KEY));

/** Each field is checked by itself; what can't be read falls back to its default. */
function settingsFrom(value: unknown): Settings {
  const stored = fieldsOf<Settings>(value);
  const flag = (name: 'sound' | 'lookAround' | 'reducedMotion') => {
    const value = stored[name];
    return typeof value === 'boolean' ? value : DEFAULT_SETTINGS[name];
  };
  const languageChoice = readLanguageChoice(stored);
  const { volume, stickers } = stored;
  return {
    language: languageOf(languageChoice),
    languageChoice,
    sound: flag('sound'),
    volume: Number.isFinite(volume) ? Math.min(1, Math.max(0, volume as number)) : DEFAULT_SETTINGS.volume,
    lookAround: flag('lookAround'),
    analytics: stored.analytics === true,
    reducedMotion: flag('reducedMotion'),
    stickers: Array.isArray(stickers) ? [...new Set(stickers.filter(isActivityId))] : [],
  };
}

/** Records from before there was a choice hold only a language: it counts as picked. */
function readLanguageChoice(stored: Partial<Record<keyof Settings, unknown>>): string {
  if (stored.languageChoice === 'system') return 'system';
  for (const code of [stored.languageChoice, stored.language]) {
    const current = code === 'en' ? 'en-GB' : code;
    if (isLocale(current)) return current;
  }
  return 'system';
}

/** While the texts of the wanted language have not come, another one stands in for it: that is never stored. */
function store(settings: Settings): boolean {
  return record.save({ ...settings, language: languageOf(settings.languageChoice) });
}

function languageOf(choice: string): string {
  return choice === 'system' ? DEFAULT_SETTINGS.language : choice;
}

/** Stores what has changed; false when the device refuses. */
export function saveSettings(): boolean {
  takeOverStickers();
  return store(settings);
}

/** What another window has won is won here, too. Tells whether there was anything. */
export function takeOverStickers(): boolean {
  const known = settings.stickers;
  settings.stickers = [...new Set([...loadSettings().stickers, ...known])];
  return settings.stickers.length > known.length;
}

/** Stores a sticker that is to be won when a show is over. */
export function secureSticker(id: ActivityId): void {
  store({ ...settings, stickers: [...new Set([...settings.stickers, id])] });
}

/** The one way to win a sticker. The page hears of every win, also of one that is not new. */
export function grantSticker(id: ActivityId): void {
  if (!settings.stickers.includes(id)) {
    settings.stickers.push(id);
    saveSettings();
  }
  window.dispatchEvent(new CustomEvent('island:reward', { detail: id }));
}
