// The sound button of the top bar and of the activity header.

import { counters } from '../core/counters';
import { saveSettings, settings } from '../core/settings';
import { playSound, playTone, suspendAudio, syncBackgroundSounds } from '../core/sound';
import { refreshShell } from './refresh';
import { shell } from './state';

export function toggleSound(): void {
  if (shell.currentActivity) counters.action('sound');
  else counters.control(shell.currentView, 'sound');
  settings.sound = !settings.sound;
  saveSettings();
  refreshShell();
  if (settings.sound) playSound('ui-tap', () => playTone(523));
  else suspendAudio();
  syncBackgroundSounds();
}
