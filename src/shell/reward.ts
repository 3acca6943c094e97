// Greets the first win of a sticker, once a run: in its game, or on the map when the child has just left it. What is won in
// another window is only counted.

import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import { settings, takeOverStickers } from '../core/settings';
import { playRewardChime, playSound } from '../core/sound';
import { openRewardDialog } from './dialogs/rewardDialog';
import { closeGameDoor, openGameDoor } from './gamePresses';
import { refreshShell } from './refresh';
import { shell } from './state';

const GREETING_DELAY_MS = 650;

export function startRewards(): void {
  shell.celebratedStickers = new Set(settings.stickers);
  window.addEventListener('island:reward', event => onReward((event as CustomEvent<ActivityId>).detail));
  const showOthers = () => {
    if (takeOverStickers()) refreshShell();
  };
  window.addEventListener('storage', showOthers);
  // A page that the browser brings back has not heard of them.
  window.addEventListener('pageshow', showOthers);
}

function onReward(id: ActivityId): void {
  if (id === shell.currentActivity) counters.complete();
  if (shell.celebratedStickers.has(id)) return;
  shell.celebratedStickers.add(id);
  const { currentActivity: place, openGeneration: opening } = shell;
  if (place && place !== id) return;
  // A child who drums on would begin a new round under the greeting.
  closeGameDoor();
  setTimeout(() => {
    openGameDoor();
    if (shell.currentActivity !== place || shell.openGeneration !== opening) return;
    // A game has played it already.
    if (!place) playSound('reward-jingle', playRewardChime);
    openRewardDialog(id);
  }, GREETING_DELAY_MS);
}
