// The family's settings and the stickers won, in one live record that is kept on the device.

import { type ActivityId, isActivityId } from './activityIds';
import { byEntry, byField } from './joins';
import { isLocale, pickLocale } from './locales';
import { nativeShell } from './nativeShell';
import { fieldsOf, readRecord, SavedRecord } from './savedRecord';

export interface Settings {
  /** The code of the language that the game speaks now. */
  language: string;
  /** The language that the family has picked, or "system" to follow the device. */
  languageChoice: string;
  sound: boolean;
  /** 0 to 1. */
  volume: number;
  /** Whether the view of an activity follows the device's tilt. */
  lookAround: boolean;
  /** Consent to the gameplay counters. */
  analytics: boolean;
  reducedMotion: boolean;
  /** In the order in which they were won. */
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

/** The stickers that are stored already, though this page grants them only after a last show. */
const secured = new Set<ActivityId>();

/** The settings as they are stored now, whichever window has written them. */
export const loadSettings = () => settingsFrom(readRecord(STORAGE_KEY));

/** Checks each field by itself: one that is missing or damaged gets its default. */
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

/** Old records have a language but no `languageChoice`: their language counts as picked. */
function readLanguageChoice(stored: Partial<Record<keyof Settings, unknown>>): string {
  if (stored.languageChoice === 'system') return 'system';
  for (const code of [stored.languageChoice, stored.language]) {
    const current = code === 'en' ? 'en-GB' : code;
    if (isLocale(current)) return current;
  }
  return 'system';
}

/** Stores the settings with the wanted language, even while English stands in for it because its texts haven't come. */
function store(): boolean {
  const stickers = [...new Set([...settings.stickers, ...secured])];
  return record.save({ ...settings, stickers, language: languageOf(settings.languageChoice) });
}

function languageOf(choice: string): string {
  return choice === 'system' ? DEFAULT_SETTINGS.language : choice;
}

/** Stores what has changed. Returns false if the device refuses. */
export function saveSettings(): boolean {
  takeOverStickers();
  return store();
}

/** Adds the stickers that other windows have won. Returns whether there were any. */
export function takeOverStickers(): boolean {
  const known = settings.stickers;
  const stored = loadSettings().stickers.filter(id => !secured.has(id));
  settings.stickers = [...new Set([...stored, ...known])];
  return settings.stickers.length > known.length;
}

/**
 * Stores a sticker early, while a show still plays before its reward: a page that ends meanwhile doesn't lose it. It is
 * granted by `grantSticker` all the same.
 */
export function secureSticker(id: ActivityId): void {
  if (secured.has(id) || settings.stickers.includes(id)) return;
  secured.add(id);
  store();
}

/** The only way to win a sticker. Every win dispatches "island:reward", even if the child had the sticker already. */
export function grantSticker(id: ActivityId): void {
  secured.delete(id);
  if (!settings.stickers.includes(id)) {
    settings.stickers.push(id);
    saveSettings();
  }
  window.dispatchEvent(new CustomEvent('island:reward', { detail: id }));
}
