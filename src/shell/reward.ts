// Greets the first win of a sticker, once a run, and only where the child still is.

import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import { settings } from '../core/settings';
import { openRewardDialog } from './dialogs/rewardDialog';
import { shell } from './state';

const GREETING_DELAY_MS = 650;

export function startRewards(): void {
  shell.celebratedStickers = new Set(settings.stickers);
  window.addEventListener('island:reward', event => onReward((event as CustomEvent<ActivityId>).detail));
}

function onReward(id: ActivityId): void {
  if (id === shell.currentActivity) counters.complete();
  if (shell.celebratedStickers.has(id)) return;
  shell.celebratedStickers.add(id);
  const opening = shell.openGeneration;
  setTimeout(() => {
    if (shell.currentActivity === id && shell.openGeneration === opening) openRewardDialog(id);
  }, GREETING_DELAY_MS);
}
