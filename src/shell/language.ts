// Switches the page to the wanted language as soon as its texts have loaded. Until then it speaks English.

import { catalogs, pickLocale, readCatalog } from '../core/locales';
import { nativeShell } from '../core/nativeShell';
import { settings } from '../core/settings';
import { restartScene } from './activityGame';
import { refreshShell } from './refresh';

/** The language for the family's choice, which is a language's code, or "system" to follow the device. */
export function languageFor(choice: string): string {
  return choice === 'system' ? pickLocale(nativeShell.preferredLanguages()) : choice;
}

/** The language that was last shown by `showLanguage`. */
let shown: string | undefined;

export function showLanguage(code: string): void {
  settings.language = shown = code;
  refreshShell();
  restartScene();
}

/**
 * Loads the wanted language's texts, if they are still missing, and shows them. The first page has only English texts
 * and a download may fail, so this is called again at good moments, such as the opening of an activity. Returns whether
 * the language has changed.
 */
export async function speakWantedLanguage(): Promise<boolean> {
  const wanted = () => languageFor(settings.languageChoice);
  const language = wanted();
  if (settings.language === language && catalogs.has(language)) return false;
  const readable = await readCatalog(language);
  if (wanted() !== language || readable === shown) return false;
  showLanguage(readable);
  return true;
}
