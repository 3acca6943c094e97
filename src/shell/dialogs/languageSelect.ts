// The select of the reading language, shared by the language and the settings dialog.

import { escapeHtml } from '../../core/escapeHtml';
import { isLocale, languageNames, pickLocale } from '../../core/locales';
import { nativeShell } from '../../core/nativeShell';
import { saveSettings, settings } from '../../core/settings';
import { mainText, pickText, translations } from '../../i18n';
import { restartScene } from '../activityGame';
import { refreshShell } from '../refresh';

export function languageRow(): string {
  const label = escapeHtml(mainText('language'));
  return `<div class="setting"><label for="language">${label}</label>
    <select id="language">${languageOptions()}</select></div>`;
}

export function languageOptions(): string {
  const choice = settings.languageChoice ?? 'system';
  const automatic = pickText(translations('settings.system'));
  return [['system', automatic], ...languageNames]
    .map(
      ([code, name]) =>
        `<option value="${escapeHtml(code)}"${code === choice ? ' selected' : ''}>${escapeHtml(name)}</option>`,
    )
    .join('');
}

/** Wires the select of the dialog just opened; `reopen` renders that dialog anew. */
export function wireLanguageSelect(reopen: () => void): void {
  const select = languageSelect();
  select?.addEventListener('change', async () => {
    const choice = select.value;
    if (choice !== 'system' && !isLocale(choice)) return;
    if (choice === 'system') {
      await nativeShell.refreshLanguages();
      if (!select.isConnected || select.value !== 'system') return;
    }
    const { language, languageChoice } = settings;
    settings.languageChoice = choice;
    settings.language = choice === 'system' ? pickLocale(nativeShell.preferredLanguages()) : choice;
    if (!saveSettings()) {
      Object.assign(settings, { language, languageChoice });
      reopen();
      showSaveError();
    } else {
      refreshShell();
      restartScene();
      reopen();
    }
    languageSelect()?.focus();
  });
}

const languageSelect = () => document.querySelector<HTMLSelectElement>('#modal-root #language');

function showSaveError(): void {
  const error = document.createElement('p');
  error.className = 'language-error';
  error.setAttribute('role', 'alert');
  error.textContent = pickText(translations('settings.language_save_error'));
  languageSelect()?.closest('.setting')?.after(error);
}
