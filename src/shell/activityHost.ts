// Opens and closes activities, of which only one runs at a time. Each opening has a number, so that an activity that
// has loaded too late, after the child went elsewhere, is dropped.

import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import { escapeHtml } from '../core/escapeHtml';
import { controlPicture, inlineIcon } from '../core/icons';
import { backgroundSoundsFor, cancelSpeech, wantBackgroundSounds } from '../core/sound';
import { mainText } from '../i18n';
import { endGame, followPageLife, makeGame, watchGameSize } from './activityGame';
import { arrive, firstOfPats } from './arriving';
import { closeDialog } from './dialogs/dialog';
import { reloadFor } from './freshPage';
import { watchGamePresses } from './gamePresses';
import { restartHelpNudge, toggleActivityHelp } from './helpButton';
import { publishGameInspection } from './inspection';
import { speakWantedLanguage } from './language';
import { focusMap } from './mapFocus';
import { nextMoveCue, startNextMoveCue } from './nextMoveCue';
import { refreshShell } from './refresh';
import { SCENE_LOADERS } from './sceneLoaders';
import { offlineWorkerChanged } from './serviceWorker';
import { showActivityShell } from './skeleton';
import { element, shell } from './state';

/** After this time a game starts without its fonts, and redraws its texts when they come. Some languages need many. */
const MOST_WAITED_FOR_FONTS_MS = 2000;

/** How many loads have failed since one succeeded. */
let failedLoads = 0;

export function startActivityHost(): void {
  element('game').addEventListener('pointerdown', restartHelpNudge, { capture: true });
  const toggleHelp = firstOfPats(() => {
    if (shell.currentActivity) toggleActivityHelp(shell.currentActivity);
  });
  element('game-help').addEventListener('click', toggleHelp);
  watchGamePresses();
  startNextMoveCue();
  watchGameSize();
  followPageLife();
}

export async function openActivity(id: ActivityId): Promise<void> {
  // A new release has replaced the scripts that this page would load.
  if (offlineWorkerChanged()) return reloadFor(id);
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
    shell.activityGame = makeGame(library, Activity, fail);
    publishGameInspection();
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

/** Loads the 2D library into the browser's cache without running it, which would halt the sea for a moment. */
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

/**
 * Opens the activity again. After a second failure it opens in a fresh page, since some browsers never reload a failed
 * script.
 */
async function retry(id: ActivityId): Promise<void> {
  if (failedLoads > 1 && (await pageAnswers())) reloadFor(id);
  else openActivity(id);
}

/** Whether the network has the page and its script. The browser's cache, which may lack other scripts, isn't asked. */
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
