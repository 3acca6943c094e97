// The title over the sea. The first press is also the one that lets the browser play sound and read the
// device's motion.

import { counters } from '../core/counters';
import { catalogs } from '../core/locales';
import { getDeviceMotion } from '../core/motion';
import { settings } from '../core/settings';
import {
  backgroundSoundsFor,
  loadSound,
  playSound,
  playTone,
  preloadSounds,
  wantBackgroundSounds,
} from '../core/sound';
import { mainText } from '../i18n';
import { openLanguageDialog } from './dialogs/languageDialog';
import { focusMap } from './mapFocus';
import { element, shell } from './state';

const LEAVING_MS = 480;

/** The title leaves for the world once that is there. */
export function startTitleScreen(world: Promise<void>): void {
  element('home-language').addEventListener('click', openLanguageDialog);
  element('start-button').addEventListener('click', () => startFromTitle(world));
}

export function redrawTitleScreen(): void {
  const wordmark = mainText('wordmark');
  const title = element('start-screen');
  title.ariaLabel = wordmark;
  // English lettering would turn into another word before the child's eyes.
  title.classList.toggle('awaits-language', !catalogs.has(settings.language));
  title.querySelector('.title-art')!.ariaLabel = wordmark;
  title.querySelector('.title-wordmark')!.textContent = wordmark;
  element('home-language').ariaLabel = mainText('language');
  element('start-button').ariaLabel = mainText('start');
}

async function startFromTitle(world: Promise<void>): Promise<void> {
  if (shell.titleStarted) return;
  shell.titleStarted = true;
  counters.area('sea');
  if (!settings.reducedMotion && settings.lookAround) getDeviceMotion().requestAccess();
  preloadSounds();
  const greet = () => playSound('ui-start', () => playTone(523, 0.16));
  loadSound('ui-start').then(greet, greet);
  wantBackgroundSounds(backgroundSoundsFor(shell.currentView));

  const title = element('start-screen');
  title.classList.add('starting');
  await world;
  title.classList.replace('starting', 'departing');
  const worldShell = element('world-shell');
  worldShell.classList.remove('title-mode');
  worldShell.inert = false;
  setTimeout(
    () => {
      title.hidden = true;
      focusMap();
    },
    settings.reducedMotion ? 0 : LEAVING_MS,
  );
}
