// Starts the page, one step after the other. Each step lives in its own module.

import { watchPagePats } from './core/pagePats';
import { startCounters } from './shell/liveCounters';
import './shell/styles';
import { buildActivityHeader } from './shell/activityHeader';
import { fetchLibrary, startActivityHost } from './shell/activityHost';
import { watchLatePresses } from './shell/arriving';
import { followBrowserBack } from './shell/browserBack';
import { watchButtonPresses } from './shell/buttonPresses';
import { followDeviceLanguages } from './shell/deviceLanguages';
import { redrawFallbackGrid } from './shell/fallbackGrid';
import { publishWorldInspection } from './shell/inspection';
import { startKeyboard } from './shell/keyboard';
import { speakWantedLanguage } from './shell/language';
import { followLostGraphics } from './shell/lostGraphics';
import { leaveWheelsToMagnifiedPage } from './shell/magnifiedPage';
import { redrawMapHelp, startMapHelp } from './shell/mapHelp';
import { redrawMapLabels, startMap } from './shell/mapHost';
import { onRefresh, refreshShell } from './shell/refresh';
import { startRewards } from './shell/reward';
import { followReleases, startOfflineWorker } from './shell/serviceWorker';
import { buildSkeleton, redrawPage } from './shell/skeleton';
import { redrawTitleScreen, startTitleScreen } from './shell/titleScreen';
import { redrawTopBar } from './shell/topBar';
import { followPageVisibility } from './shell/visibility';

startCounters();
watchPagePats();
watchLatePresses();
buildSkeleton();
for (const redraw of [
  redrawPage,
  redrawTitleScreen,
  redrawMapHelp,
  redrawTopBar,
  buildActivityHeader,
  redrawFallbackGrid,
  redrawMapLabels,
]) {
  onRefresh(redraw);
}
// The title screen is drawn first, and keeps answering presses while the sea is built.
const world = new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve))).then(startMap);
startTitleScreen(world);
startMapHelp();
startActivityHost();
startRewards();
startKeyboard();
followBrowserBack();
watchButtonPresses();
followPageVisibility();
followLostGraphics();
followReleases();
leaveWheelsToMagnifiedPage();
refreshShell();
speakWantedLanguage();
world.then(async () => {
  publishWorldInspection();
  followDeviceLanguages();
  // The offline worker downloads the whole game. On a slow line the library that every activity needs comes first.
  await fetchLibrary();
  startOfflineWorker();
});
