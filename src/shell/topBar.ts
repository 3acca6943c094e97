// The bar over the map, with the buttons for Back, language, sound, the sticker book and grown-ups.

import { escapeHtml } from '../core/escapeHtml';
import { controlPicture, inlineIcon } from '../core/icons';
import { settings } from '../core/settings';
import { formatNumber, mainText } from '../i18n';
import { firstOfPats } from './arriving';
import { onPress, redrawButtons } from './barButtons';
import { openLanguageDialog } from './dialogs/languageDialog';
import { openParentsGate } from './dialogs/parentsGate';
import { openStickerBook } from './dialogs/stickerBook';
import { focusMap } from './mapFocus';
import { goToView, viewBehind } from './navigation';
import { toggleSound } from './soundToggle';
import { element, shell } from './state';

export function redrawTopBar(): void {
  const bar = element('topbar');
  const leavesBack = document.activeElement?.matches('#topbar .back') && shell.currentView === 'sea';
  const sound = `${mainText('sound')}: ${mainText(settings.sound ? 'on' : 'off')}`;
  const treasures = formatNumber(settings.stickers.length);
  redrawButtons(
    bar,
    `${backButton()}
    <nav aria-label="${escapeHtml(mainText('settings'))}">
      ${roundButton('language-button', mainText('language'), inlineIcon('globe'))}
      ${roundButton('sound-toggle', sound, controlPicture(settings.sound ? 'sound' : 'mute'))}
      ${roundButton('book', mainText('book'), `${controlPicture('book')}<span class="count">${escapeHtml(treasures)}</span>`)}
      ${roundButton('parents', mainText('settings'), controlPicture('parents'))}
    </nav>`,
  );
  onPress(bar, 'back', goBack);
  onPress(bar, 'language-button', openLanguageDialog);
  onPress(bar, 'sound-toggle', toggleSound);
  onPress(bar, 'book', openStickerBook);
  onPress(bar, 'parents', openParentsGate);
  if (leavesBack) focusMap();
}

/** One step, even if the next view comes at once, as with calm motion, and the child still pats the button. */
const goBack = firstOfPats(() => goToView(viewBehind()));

function backButton(): string {
  if (shell.currentView === 'sea') return '<span></span>';
  const label = viewBehind() === 'island' ? 'islandBack' : 'ocean';
  return roundButton('back', mainText(label), controlPicture('back'));
}

function roundButton(className: string, label: string, picture: string): string {
  return `<button class="round ${className}" type="button" aria-label="${escapeHtml(label)}">${picture}</button>`;
}
