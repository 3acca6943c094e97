// The buttons over a running activity: home, look-around and sound.

import { counters } from '../core/counters';
import { escapeHtml } from '../core/escapeHtml';
import { controlPicture } from '../core/icons';
import { getDeviceMotion } from '../core/motion';
import { saveSettings, settings } from '../core/settings';
import { mainText, pickText, translations } from '../i18n';
import { closeActivity } from './activityHost';
import { activityName } from './activityNames';
import { firstOfPats } from './arriving';
import { onPress, redrawButtons } from './barButtons';
import { refreshShell } from './refresh';
import { toggleSound } from './soundToggle';
import { element, shell } from './state';

const HOW_TO_PLAY = translations('main.541d5e787725');

export function buildActivityHeader(): void {
  const id = shell.currentActivity;
  if (!id) return;
  const { lookAround, sound } = settings;
  const header = element('game-header');
  redrawButtons(
    header,
    `<button class="round game-back" type="button" aria-label="${escapeHtml(mainText('back'))}">${controlPicture('back')}</button>
    <span class="visually-hidden">${escapeHtml(activityName(id))}</span>
    <div class="game-actions">
      <button class="round game-look" type="button" aria-pressed="${lookAround}"
        aria-label="${escapeHtml(mainText(lookAround ? 'disableLook' : 'enableLook'))}">${controlPicture(lookAround ? 'look' : 'look-fixed')}</button>
      <button class="round game-sound" type="button"
        aria-label="${escapeHtml(mainText('sound'))}">${controlPicture(sound ? 'sound' : 'mute')}</button>
    </div>`,
  );
  onPress(header, 'game-back', closeActivity);
  onPress(header, 'game-look', toggleLookAround);
  onPress(header, 'game-sound', toggleSound);
  element('game-help').ariaLabel = pickText(HOW_TO_PLAY);
}

const toggleLookAround = firstOfPats(() => {
  counters.action('camera');
  settings.lookAround = !settings.lookAround;
  saveSettings();
  if (settings.lookAround && !settings.reducedMotion) getDeviceMotion().requestAccess();
  refreshShell();
});
