// The list from which the language is picked, in the language dialog and the settings.

import { escapeHtml } from '../../core/escapeHtml';
import { isLocale, languageNames, readCatalog } from '../../core/locales';
import { nativeShell } from '../../core/nativeShell';
import { saveSettings, settings } from '../../core/settings';
import { mainText, pickText, translations } from '../../i18n';
import { languageFor, showLanguage, speakWantedLanguage } from '../language';
import { offlineWorkerChanged } from '../serviceWorker';

export function languageRow(): string {
  const label = escapeHtml(mainText('language'));
  return `<div class="setting"><label for="language">${label}</label>
    <select id="language">${languageOptions()}</select></div>`;
}

export function languageOptions(): string {
  const { languageChoice } = settings;
  const automatic = pickText(translations('settings.system'));
  return [['system', automatic], ...languageNames()]
    .map(
      ([code, name]) =>
        `<option value="${escapeHtml(code)}"${code === languageChoice ? ' selected' : ''}>${escapeHtml(name)}</option>`,
    )
    .join('');
}

/** The latest pick. An earlier one whose texts come later is ignored. */
let latestChoice = '';

/** Makes the list of the dialog just opened work. `reopen` opens that dialog again, in the new language. */
export function wireLanguageSelect(reopen: () => void): void {
  const select = languageSelect();
  select?.addEventListener('change', async () => {
    const choice = select.value;
    if (choice !== 'system' && !isLocale(choice)) return;
    latestChoice = choice;
    if (choice === 'system') await nativeShell.refreshLanguages();
    const language = languageFor(choice);
    const readable = (await readCatalog(language)) === language;
    if (latestChoice !== choice) return;
    // A new release has replaced this page's texts: after a reload, the page loads the new ones.
    const outdated = !readable && offlineWorkerChanged();
    const changed = (readable || outdated) && saveChoice(language, choice);
    if (changed && outdated) return location.reload();
    if (changed) showLanguage(language);
    if (!select.isConnected) return;
    reopen();
    if (!changed) showSaveError();
    languageSelect()?.focus();
  });
  speakWantedLanguage().then(changed => {
    // If the family has just picked another language, that pick reopens the dialog itself.
    const isCurrent = select?.isConnected && select.value === settings.languageChoice;
    if (changed && isCurrent) reopen();
  });
}

function saveChoice(language: string, languageChoice: string): boolean {
  const before = { language: settings.language, languageChoice: settings.languageChoice };
  Object.assign(settings, { language, languageChoice });
  if (saveSettings()) return true;
  Object.assign(settings, before);
  return false;
}

const languageSelect = () => document.querySelector<HTMLSelectElement>('#modal-root #language');

function showSaveError(): void {
  const error = document.createElement('p');
  error.className = 'language-error';
  error.setAttribute('role', 'alert');
  error.textContent = pickText(translations('settings.language_save_error'));
  languageSelect()?.closest('.setting')?.after(error);
}
