// The dialog in which the family picks the game's language.

import { escapeHtml } from '../../core/escapeHtml';
import { inlineIcon } from '../../core/icons';
import { mainText } from '../../i18n';
import { openDialog } from './dialog';
import { languageRow, wireLanguageSelect } from './languageSelect';

export function openLanguageDialog(): void {
  openDialog(
    `<div class="modal-symbol">${inlineIcon('globe', 36)}</div>
    <h2 id="modal-title">${escapeHtml(mainText('language'))}</h2>
    ${languageRow()}`,
    'language-modal',
  );
  wireLanguageSelect(openLanguageDialog);
}
