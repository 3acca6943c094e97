// The settings for grown-ups: language, sound, volume, calm motion and, if counters may be sent at all, the consent to
// them.

import { escapeHtml } from '../../core/escapeHtml';
import { controlPicture, inlineIcon } from '../../core/icons';
import { getDeviceMotion } from '../../core/motion';
import { saveSettings, settings } from '../../core/settings';
import { playSound, playTone, suspendAudio, syncBackgroundSounds } from '../../core/sound';
import { mainText } from '../../i18n';
import { countersAllowed, setAnalyticsConsent } from '../liveCounters';
import { refreshShell } from '../refresh';
import { closeDialog, openDialog } from './dialog';
import { languageRow, wireLanguageSelect } from './languageSelect';

const PRIVACY_PAGE = './privacy.html';

export function openSettingsDialog(): void {
  const text = (name: string) => escapeHtml(mainText(name));
  const row = (id: string, name: string, control: string) =>
    `<div class="setting"><label for="${id}">${text(name)}</label>${control}</div>`;
  const toggle = (id: string, on: boolean, more = '') =>
    `<input id="${id}" type="checkbox" role="switch"${on ? ' checked' : ''} ${more}>`;
  // These texts are English in every catalog but the Czech one.
  const legal = `dir="ltr" lang="${settings.language === 'cs' ? 'cs' : 'en'}"`;
  const volume = `<input id="volume" type="range" min="0" max="100" step="1"
    value="${Math.round(settings.volume * 100)}" aria-label="${text('volume')}">`;
  const analytics = `${row('analytics', 'analytics', toggle('analytics', settings.analytics, 'aria-describedby="analytics-description"'))}
    <p id="analytics-description" ${legal}>${text('analyticsDescription')}</p>`;
  const modal = openDialog(
    `<div class="modal-scroll">
      <div>
        <div class="modal-symbol">${inlineIcon('leaf', 36)}</div>
        <h2 id="modal-title">${text('settings')}</h2>
        ${languageRow()}
        ${row('sound', 'sound', toggle('sound', settings.sound))}
        ${row('volume', 'volume', volume)}
        ${row('motion', 'motion', toggle('motion', settings.reducedMotion))}
        ${countersAllowed ? analytics : ''}
      </div>
      <div>
        <div class="privacy" ${legal}>
          <b>${text('privacy')}</b>
          <p>${text('privacyText')}</p>
          <a class="privacy-link" href="${PRIVACY_PAGE}" target="_blank" rel="noopener noreferrer">Privacy policy / Zásady ochrany soukromí</a>
        </div>
        <button class="primary done" type="button" aria-label="${text('done')}">${controlPicture('check')}</button>
      </div>
    </div>`,
    'settings-modal',
  );
  wireLanguageSelect(openSettingsDialog);
  wireControls(modal);
}

function wireControls(modal: HTMLElement): void {
  const onChange = (id: string, change: (on: boolean) => void) => {
    const input = modal.querySelector<HTMLInputElement>(`#${id}`);
    input?.addEventListener('change', () => change(input.checked));
  };
  onChange('analytics', setAnalyticsConsent);
  onChange('sound', on => {
    settings.sound = on;
    saveSettings();
    refreshShell();
    if (!on) suspendAudio();
    syncBackgroundSounds();
  });
  onChange('motion', on => {
    settings.reducedMotion = on;
    if (!on && settings.lookAround) getDeviceMotion().requestAccess();
    saveSettings();
    refreshShell();
  });
  const volume = modal.querySelector<HTMLInputElement>('#volume')!;
  const fillTrack = () => volume.style.setProperty('--volume', `${volume.value}%`);
  fillTrack();
  volume.addEventListener('input', () => {
    fillTrack();
    settings.volume = volume.valueAsNumber / 100;
    saveSettings();
    syncBackgroundSounds();
  });
  volume.addEventListener('change', () => playSound('ui-tap', () => playTone(523, 0.2)));
  modal.querySelector('.done')?.addEventListener('click', closeDialog);
}
