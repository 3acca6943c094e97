// Opens and closes the one activity that may run. Loading takes time, so each opening has a number and late
// results of an older one are dropped.

import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import { escapeHtml } from '../core/escapeHtml';
import { controlPicture, inlineIcon } from '../core/icons';
import { backgroundSoundsFor, cancelSpeech, wantBackgroundSounds } from '../core/sound';
import { mainText } from '../i18n';
import { endGame, followPageLife, makeGame, watchGameSize } from './activityGame';
import { arrive, watchPats } from './arriving';
import { closeDialog } from './dialogs/dialog';
import { loadAnewFor } from './freshPage';
import { watchGamePresses } from './gamePresses';
import { restartHelpNudge, toggleActivityHelp } from './helpButton';
import { speakWantedLanguage } from './language';
import { focusMap } from './mapFocus';
import { nextMoveCue, startNextMoveCue } from './nextMoveCue';
import { refreshShell } from './refresh';
import { SCENE_LOADERS } from './sceneLoaders';
import { offlineWorkerChanged } from './serviceWorker';
import { showActivityShell } from './skeleton';
import { element, shell } from './state';

/** On a slow line a script's many fonts take long: the game begins without them, and writes its words again later. */
const MOST_WAITED_FOR_FONTS_MS = 2000;

/** Loads that failed one after the other. */
let failedLoads = 0;

export function startActivityHost(): void {
  element('game').addEventListener('pointerdown', restartHelpNudge, { capture: true });
  element('game-help').addEventListener('click', () => {
    if (shell.currentActivity) toggleActivityHelp(shell.currentActivity);
  });
  watchPats();
  watchGamePresses();
  startNextMoveCue();
  watchGameSize();
  followPageLife();
}

export async function openActivity(id: ActivityId): Promise<void> {
  // The scripts that this page would load are gone.
  if (offlineWorkerChanged()) return loadAnewFor(id);
  speakWantedLanguage();
  counters.open(id);
  const opening = ++shell.openGeneration;
  const isStale = () => opening !== shell.openGeneration;
  shell.helpOverlayClose?.();
  shell.currentActivity = id;
  wantBackgroundSounds(backgroundSoundsFor(shell.currentView, id));
  restartHelpNudge();
  nextMoveCue.reset();
  closeDialog();
  refreshShell();
  showActivityShell(true);
  // Whoever pats on its place on the map means nothing in the game.
  arrive(element('activity-shell'), 0);
  endGame();
  showLoading();

  const fail = (error: unknown) => {
    if (isStale()) return;
    endGame();
    counters.loadError();
    console.error(error);
    showLoadError(id);
  };
  try {
    const [Activity, { default: library }] = await loadScripts(id);
    if (isStale()) return;
    await Promise.race([
      document.fonts.ready,
      new Promise(done => setTimeout(done, MOST_WAITED_FOR_FONTS_MS)),
    ]);
    if (isStale()) return;
    element('game').replaceChildren();
    shell.activityGame = makeGame(library, Activity, fail);
    publishInspection();
  } catch (error) {
    fail(error);
  }
}

export function closeActivity(): void {
  counters.action('back');
  counters.leave();
  shell.openGeneration++;
  shell.helpOverlayClose?.();
  shell.currentActivity = null;
  restartHelpNudge();
  closeDialog();
  endGame();
  cancelSpeech();
  showActivityShell(false);
  arrive(element('world-shell'));
  wantBackgroundSounds(backgroundSoundsFor(shell.currentView));
  refreshShell();
  focusMap();
  speakWantedLanguage();
}

/** Brings the 2D library into the browser's cache. It is not run yet: that would halt the sea for a moment. */
export async function fetchLibrary(): Promise<void> {
  const address = document.querySelector<HTMLMetaElement>('meta[name="game-library"]')?.content;
  try {
    if (address) await (await fetch(address)).blob();
  } catch {}
}

async function loadScripts(id: ActivityId) {
  const load = SCENE_LOADERS.get(id);
  if (!load) throw new Error(`No activity is called ${id}`);
  try {
    const scripts = await Promise.all([load(), import('phaser')]);
    failedLoads = 0;
    return scripts;
  } catch (error) {
    failedLoads++;
    throw error;
  }
}

function showLoading(): void {
  element('game').innerHTML =
    `<div class="loading">${inlineIcon('spark', 48)}<p>${escapeHtml(mainText('loading'))}</p></div>`;
}

function showLoadError(id: ActivityId): void {
  const game = element('game');
  game.innerHTML = `
    <div class="loading">
      <p>${escapeHtml(mainText('error'))}</p>
      <button class="primary retry" type="button" aria-label="${escapeHtml(mainText('retry'))}">${controlPicture('replay')}</button>
    </div>`;
  game.querySelector('.retry')?.addEventListener('click', () => retry(id));
}

/** Some browsers never ask again for a script that failed. A fresh page does, where it can be had. */
async function retry(id: ActivityId): Promise<void> {
  if (failedLoads > 1 && (await pageAnswers())) loadAnewFor(id);
  else openActivity(id);
}

/** Asks past the browser's own cache, which may still hold the page but not all of its scripts. */
async function pageAnswers(): Promise<boolean> {
  const script = document.querySelector<HTMLScriptElement>('script[type="module"]')?.src;
  try {
    const answers = await Promise.all(
      [location.href, script ?? location.href].map(address => fetch(address, { cache: 'no-store' })),
    );
    return answers.every(({ ok }) => ok);
  } catch {
    return false;
  }
}

function publishInspection(): void {
  globalThis.__island = {
    game: () => shell.activityGame as unknown as ReturnType<typeof __island.game>,
    view: () => shell.currentView,
  };
}
