// Opens the reward dialog when a sticker is won for the first time: in its game, or on the map if the child has just
// left the game. Stickers won in another window are only added to the count.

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
  // A page that the browser brings back has missed the "storage" events.
  window.addEventListener('pageshow', showOthers);
}

function onReward(id: ActivityId): void {
  if (id === shell.currentActivity) counters.complete();
  if (shell.celebratedStickers.has(id)) return;
  shell.celebratedStickers.add(id);
  const { currentActivity: place, openGeneration: opening } = shell;
  if (place && place !== id) return;
  // Otherwise a child who drums on would begin a new round before the dialog opens.
  closeGameDoor();
  setTimeout(() => {
    openGameDoor();
    if (shell.currentActivity !== place || shell.openGeneration !== opening) return;
    // In a game, the game itself has played the jingle.
    if (!place) playSound('reward-jingle', playRewardChime);
    openRewardDialog(id);
  }, GREETING_DELAY_MS);
}
