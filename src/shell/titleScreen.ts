// The title screen over the sea. Its start button also asks for what browsers allow only in a press: sound, speech and
// the device's motion.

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
  unlockSpeech,
  wantBackgroundSounds,
} from '../core/sound';
import { mainText } from '../i18n';
import { openActivity } from './activityHost';
import { showNewView } from './arriving';
import { openLanguageDialog } from './dialogs/languageDialog';
import { takeErrand } from './freshPage';
import { focusMap } from './mapFocus';
import { goToView } from './navigation';
import { element, shell } from './state';

const LEAVING_MS = 480;
/** The part of the screen's width that the name may fill. */
const LETTERING_ROOM = 0.9;
/** A name with this many letters or more is written in two lines, if it has several words. */
const LONG_NAME = 12;

/** Sets up the title screen. After a press on the start button it makes way for the map as soon as `world` is ready. */
export function startTitleScreen(world: Promise<void>): void {
  element('home-language').addEventListener('click', openLanguageDialog);
  element('start-button').addEventListener('click', () => startFromTitle(world));
  const watch = new ResizeObserver(fitLettering);
  watch.observe(element('start-screen'));
  // The lettering's size also changes when its font has loaded.
  watch.observe(lettering());
  runErrand(world);
}

/** After a reload for an activity, starts without a press and opens the activity. */
async function runErrand(world: Promise<void>): Promise<void> {
  const errand = takeErrand();
  if (!errand) return;
  await startFromTitle(world);
  openActivity(errand.game);
  goToView(errand.view);
}

const lettering = () => element('start-screen').querySelector<HTMLElement>('.title-wordmark')!;

function fitLettering(): void {
  const { style, clientWidth } = element('start-screen');
  style.setProperty('--fit', '1');
  const fit = (LETTERING_ROOM * clientWidth) / lettering().offsetWidth;
  style.setProperty('--fit', `${Math.min(1, fit)}`);
}

/** Splits a long name into two lines of similar length. The longer one comes first, since the leaves grow out of it. */
function titleLines(name: string): string {
  const letters = name.replace(/\p{M}/gu, '').length;
  if (letters < LONG_NAME) return name;
  const splits = [...name.matchAll(/ /g)].map(({ index }) => index);
  const uneven = (split: number) => Math.abs(2 * split + 0.5 - name.length);
  const [best] = splits.sort((a, b) => uneven(a) - uneven(b));
  return best === undefined ? name : `${name.slice(0, best)}\n${name.slice(best + 1)}`;
}

export function redrawTitleScreen(): void {
  const wordmark = mainText('wordmark');
  const title = element('start-screen');
  title.ariaLabel = wordmark;
  // Hides the name for a moment, so that the child doesn't see the English one change.
  title.classList.toggle('awaits-language', !catalogs.has(settings.language));
  title.querySelector('.title-art')!.ariaLabel = wordmark;
  lettering().textContent = titleLines(wordmark);
  element('home-language').ariaLabel = mainText('language');
  element('start-button').ariaLabel = mainText('start');
}

async function startFromTitle(world: Promise<void>): Promise<void> {
  if (shell.titleStarted) return;
  shell.titleStarted = true;
  counters.area('sea');
  if (!settings.reducedMotion && settings.lookAround) getDeviceMotion().requestAccess();
  unlockSpeech();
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
  showNewView();
  setTimeout(
    () => {
      title.hidden = true;
      focusMap();
    },
    settings.reducedMotion ? 0 : LEAVING_MS,
  );
}
