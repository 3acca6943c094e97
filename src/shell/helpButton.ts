// The help button of a running activity. It opens and closes the help, and wiggles when the child has stopped playing.

import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import { playTone } from '../core/sound';
import { activeScene } from './activityGame';
import { openHelpOverlay } from './helpOverlay';
import { element, shell } from './state';

const NUDGE_MS = 9000;

export function toggleActivityHelp(id: ActivityId): void {
  const button = element('game-help');
  button.classList.remove('nudge');
  if (shell.helpOverlayClose) return shell.helpOverlayClose();
  const scene = activeScene();
  if (!scene || id !== shell.currentActivity) return;
  counters.action('help');
  button.ariaPressed = 'true';
  playTone(660, 0.1);
  shell.helpOverlayClose = openHelpOverlay(element('game'), scene, id, () => {
    shell.helpOverlayClose = null;
    button.ariaPressed = 'false';
  });
}

let nudgeTimer = 0;

/** Call it at every touch of the game: the button wiggles when none has come for a while. */
export function restartHelpNudge(): void {
  clearTimeout(nudgeTimer);
  element('game-help').classList.remove('nudge');
  if (!shell.currentActivity) return;
  nudgeTimer = window.setTimeout(() => {
    if (shell.currentActivity && !shell.helpOverlayClose) element('game-help').classList.add('nudge');
  }, NUDGE_MS);
}
