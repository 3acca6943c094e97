// The select of the reading language, shared by the language and the settings dialog.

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

/** Texts take their time to come: only the latest pick counts. */
let latestChoice = '';

/** Wires the select of the dialog just opened; `reopen` renders that dialog anew. */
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
    // The texts of this page's release are gone, and a fresh page has those of the newest.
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
    // A choice that is still on its way opens the dialog anew itself.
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
