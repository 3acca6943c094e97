// Makes the map, writes its labels, and tells the shell which view it shows. If the device can't show 3D, the grid of
// activities takes its place.

import { counters } from '../core/counters';
import { escapeHtml } from '../core/escapeHtml';
import { backgroundSoundsFor, wantBackgroundSounds } from '../core/sound';
import { mainText } from '../i18n';
import { createWorldMap } from '../world/createWorldMap';
import type { MapView } from '../world/types';
import { activityIcon, activityName } from './activityNames';
import { showFallbackGrid } from './fallbackGrid';
import { breakable } from './longNames';
import { selectPlace } from './navigation';
import { refreshShell } from './refresh';
import { element, shell } from './state';

export async function startMap(): Promise<void> {
  try {
    shell.islandMap = await createWorldMap({
      worldElement: element('world'),
      landmarkLayer: element('landmarks'),
      islandNavigation: element('island-navigation'),
      selectPlace,
      onView,
    });
  } catch (error) {
    console.warn('Island renderer unavailable', error);
    showFallbackGrid();
  }
  refreshShell();
}

function onView(view: MapView): void {
  shell.currentView = view;
  counters.area(view);
  refreshShell();
  if (!shell.currentActivity) wantBackgroundSounds(backgroundSoundsFor(view));
}

/** Writes the names of the map's places in the present language, then lets the map lay them out. */
export function redrawMapLabels(): void {
  for (const label of element('landmarks').querySelectorAll<HTMLElement>('[data-id]')) {
    const id = label.dataset.id ?? '';
    const name = id === 'main' ? mainText('name') : activityName(id);
    const icon = activityIcon(id === 'main' ? 'leaf' : id, 18);
    label.ariaLabel = name;
    label.innerHTML = `<span class="landmark-caption">${icon}<span>${escapeHtml(breakable(name))}</span></span>`;
  }
  shell.islandMap?.refresh();
}
