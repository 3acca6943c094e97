// Stands in for the map on devices that can't show 3D: a grid with a button for every activity.

import type { ActivityId } from '../core/activityIds';
import { escapeHtml } from '../core/escapeHtml';
import { mainText } from '../i18n';
import { openActivity } from './activityHost';
import { ALL_ACTIVITY_IDS, activityIcon, activityName } from './activityNames';
import { breakable } from './longNames';
import { element } from './state';

export function showFallbackGrid(): void {
  const buttons = ALL_ACTIVITY_IDS.map(
    id => `<button class="pill" type="button" data-game="${escapeHtml(id)}"></button>`,
  );
  element('landmarks').innerHTML =
    `<div class="fallback"><p></p><div class="fallback-grid">${buttons.join('')}</div></div>`;
  for (const button of gridButtons()) {
    button.addEventListener('click', () => openActivity(button.dataset.game as ActivityId));
  }
  redrawFallbackGrid();
}

export function redrawFallbackGrid(): void {
  const text = element('landmarks').querySelector('.fallback > p');
  if (!text) return;
  text.textContent = mainText('webgl');
  for (const button of gridButtons()) {
    const id = button.dataset.game ?? '';
    const name = activityName(id);
    button.ariaLabel = name;
    button.innerHTML = `${activityIcon(id)}<span>${escapeHtml(breakable(name))}</span>`;
  }
}

function gridButtons(): NodeListOf<HTMLElement> {
  return element('landmarks').querySelectorAll<HTMLElement>('[data-game]');
}
