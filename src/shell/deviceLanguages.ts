// Follows the device when its languages change, unless the family has picked one.

import { pickLocale, readCatalog } from '../core/locales';
import { nativeShell } from '../core/nativeShell';
import { settings } from '../core/settings';
import { openSettingsDialog } from './dialogs/settingsDialog';
import { showLanguage } from './language';

const followsDevice = () => (settings.languageChoice ?? 'system') === 'system';

export function followDeviceLanguages(): void {
  window.addEventListener('languagechange', async () => {
    if (!followsDevice()) return;
    await nativeShell.refreshLanguages();
    const language = await readCatalog(pickLocale(nativeShell.preferredLanguages()));
    if (!followsDevice()) return;
    showLanguage(language);
    if (document.querySelector('#modal-root .settings-modal')) openSettingsDialog();
  });
}
