// The help button of an island: it marks the island's games on the map.

import { counters } from '../core/counters';
import { pickText, translations } from '../i18n';
import { justOpened } from './arriving';
import { refreshShell } from './refresh';
import { element, shell } from './state';

/** Whether the marks have only just appeared: then a second tap doesn't remove them. */
let isNew = () => false;

export function startMapHelp(): void {
  element('landmark-help').addEventListener('click', () => {
    const map = shell.islandMap?.map;
    if (map?.helpVisible && isNew()) return;
    counters.control(shell.currentView, 'help');
    map?.toggleHelp();
    isNew = justOpened();
    refreshShell();
  });
}

export function redrawMapHelp(): void {
  const button = element('landmark-help');
  const onSea = shell.currentView === 'sea';
  const helping = shell.islandMap?.map.helpVisible ?? false;
  button.hidden = onSea;
  button.ariaLabel = pickText(translations('main.2acdf5b93a8a'));
  button.ariaPressed = String(helping);
  element('landmarks').classList.toggle('help-on', !onSea && helping);
}
