// Which language the page speaks: the one that is wanted, once its texts have come, and English until then.

import { catalogs, pickLocale, readCatalog } from '../core/locales';
import { nativeShell } from '../core/nativeShell';
import { settings } from '../core/settings';
import { restartScene } from './activityGame';
import { refreshShell } from './refresh';

/** A choice of the family's is a code or "system", which follows the device. */
export function languageFor(choice: string): string {
  return choice === 'system' ? pickLocale(nativeShell.preferredLanguages()) : choice;
}

/** The language that was shown last; at first English stands in for the wanted one. */
let shown: string | undefined;

export function showLanguage(code: string): void {
  settings.language = shown = code;
  refreshShell();
  restartScene();
}

/**
 * The start carries English alone, and a line may fail: whoever has a good moment asks for the texts of the wanted language,
 * until they are there. Tells whether the page speaks another language now.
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
