// Shows the page in a language whose catalog has been read.

import { catalogs, readCatalog } from '../core/locales';
import { settings } from '../core/settings';
import { restartScene } from './activityGame';
import { refreshShell } from './refresh';

export function showLanguage(code: string): void {
  settings.language = code;
  refreshShell();
  restartScene();
}

/** The start carries English alone. It is there at once, and speaks the child's language as soon as that comes. */
export async function readFirstCatalog(): Promise<void> {
  const { language } = settings;
  if (catalogs.has(language)) return;
  const readable = await readCatalog(language);
  if (settings.language === language) showLanguage(readable);
}
