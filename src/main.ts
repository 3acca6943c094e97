// Start-up, in its order. What each step does stands in its own module.

import { startCounters } from './shell/liveCounters';
import './shell/styles';
import { buildActivityHeader } from './shell/activityHeader';
import { fetchLibrary, startActivityHost } from './shell/activityHost';
import { followBrowserBack } from './shell/browserBack';
import { watchButtonPresses } from './shell/buttonPresses';
import { followDeviceLanguages } from './shell/deviceLanguages';
import { redrawFallbackGrid } from './shell/fallbackGrid';
import { publishWorldInspection } from './shell/inspection';
import { startKeyboard } from './shell/keyboard';
import { speakWantedLanguage } from './shell/language';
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
// The title shows first, and stays awake while the sea is built.
const world = new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve))).then(startMap);
startTitleScreen(world);
startMapHelp();
startActivityHost();
startRewards();
startKeyboard();
followBrowserBack();
watchButtonPresses();
followPageVisibility();
followReleases();
leaveWheelsToMagnifiedPage();
refreshShell();
speakWantedLanguage();
world.then(async () => {
  publishWorldInspection();
  followDeviceLanguages();
  // The worker fetches the whole game: on a slow line the first activity must not wait behind it.
  await fetchLibrary();
  startOfflineWorker();
});
