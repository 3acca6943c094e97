// Follows the device when its languages change, unless the family has picked one.

import { pickLocale } from '../core/locales';
import { nativeShell } from '../core/nativeShell';
import { settings } from '../core/settings';
import { restartScene } from './activityGame';
import { openSettingsDialog } from './dialogs/settingsDialog';
import { refreshShell } from './refresh';

const followsDevice = () => (settings.languageChoice ?? 'system') === 'system';

export function followDeviceLanguages(): void {
  window.addEventListener('languagechange', async () => {
    if (!followsDevice()) return;
    await nativeShell.refreshLanguages();
    if (!followsDevice()) return;
    settings.language = pickLocale(nativeShell.preferredLanguages());
    refreshShell();
    restartScene();
    if (document.querySelector('#modal-root .settings-modal')) openSettingsDialog();
  });
}
