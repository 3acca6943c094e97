// Changes the game's language when the device's changes, unless the family has picked one.

import { nativeShell } from '../core/nativeShell';
import { settings } from '../core/settings';
import { openSettingsDialog } from './dialogs/settingsDialog';
import { speakWantedLanguage } from './language';

export function followDeviceLanguages(): void {
  window.addEventListener('languagechange', async () => {
    if (settings.languageChoice !== 'system') return;
    await nativeShell.refreshLanguages();
    const changed = await speakWantedLanguage();
    if (changed && document.querySelector('#modal-root .settings-modal')) openSettingsDialog();
  });
}
