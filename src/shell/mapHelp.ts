// The help button of an island: it marks the island's games on the map.

import { counters } from '../core/counters';
import { pickText, translations } from '../i18n';
import { firstOfPats } from './arriving';
import { refreshShell } from './refresh';
import { element, shell } from './state';

const SHOW_GAMES = translations('main.2acdf5b93a8a');

export function startMapHelp(): void {
  const toggleHelp = firstOfPats(() => {
    counters.control(shell.currentView, 'help');
    shell.islandMap?.map.toggleHelp();
    refreshShell();
  });
  element('landmark-help').addEventListener('click', toggleHelp);
}

export function redrawMapHelp(): void {
  const button = element('landmark-help');
  const onSea = shell.currentView === 'sea';
  const helping = shell.islandMap?.map.helpVisible ?? false;
  button.hidden = onSea;
  button.ariaLabel = pickText(SHOW_GAMES);
  button.ariaPressed = String(helping);
  element('landmarks').classList.toggle('help-on', !onSea && helping);
}
