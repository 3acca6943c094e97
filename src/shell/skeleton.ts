// The page's fixed elements. All other modules find them by id, and the style sheets and activities rely on their ids
// and classes, too.

import { controlPicture, inlineIcon } from '../core/icons';
import { titleLeaf } from '../core/icons/titleLeaf';
import { textDirection } from '../core/locales';
import { settings } from '../core/settings';
import { mainText } from '../i18n';
import { element, shell } from './state';

export function buildSkeleton(): void {
  element('app').innerHTML = `
    <main id="world-shell" class="title-mode" inert>
      <div id="world"></div>
      <div class="vignette"></div>
      <div id="landmarks"></div>
      <header id="topbar"></header>
      <button id="landmark-help" class="round" type="button" hidden>${controlPicture('help')}</button>
      <nav id="island-navigation" hidden>
        <button id="island-previous" class="map-arrow" type="button">${controlPicture('back')}</button>
        <button id="island-next" class="map-arrow" type="button">${controlPicture('next')}</button>
      </nav>
    </main>
    <section id="start-screen">
      <button id="home-language" class="round home-language" type="button">${inlineIcon('globe')}</button>
      <h1 class="title-art">
        <span class="title-leaf leaf-left" aria-hidden="true">${titleLeaf}</span>
        <span class="title-wordmark"></span>
        <span class="title-leaf leaf-right" aria-hidden="true">${titleLeaf}</span>
        <span class="title-spark" aria-hidden="true">✦</span>
      </h1>
      <button id="start-button" class="primary" type="button">${controlPicture('play')}</button>
    </section>
    <section id="activity-shell" hidden>
      <header id="game-header"></header>
      <div id="game"></div>
      <button id="game-help" class="round" type="button" aria-pressed="false">${controlPicture('help')}</button>
    </section>
    <div id="modal-root"></div>
    <div id="toast" role="status"></div>`;
}

/** Sets the page's language, text direction, amount of motion and title. */
export function redrawPage(): void {
  const root = document.documentElement;
  root.lang = settings.language;
  root.dir = textDirection(settings.language);
  root.dataset.motion = settings.reducedMotion ? 'calm' : 'full';
  document.title = mainText('name');
}

/** Shows the activity and pauses the map, or shows the map again. */
export function showActivityShell(open: boolean): void {
  element('world-shell').hidden = open;
  element('activity-shell').hidden = !open;
  if (shell.islandMap) shell.islandMap.map.paused = open;
}
