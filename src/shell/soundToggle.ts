// Switches the sound on or off, for the buttons in the top bar and over an activity.

import { counters } from '../core/counters';
import { saveSettings, settings } from '../core/settings';
import { playSound, playTone, suspendAudio, syncBackgroundSounds } from '../core/sound';
import { firstOfPats } from './arriving';
import { refreshShell } from './refresh';
import { shell } from './state';

export const toggleSound = firstOfPats(() => {
  if (shell.currentActivity) counters.action('sound');
  else counters.control(shell.currentView, 'sound');
  settings.sound = !settings.sound;
  saveSettings();
  refreshShell();
  if (settings.sound) playSound('ui-tap', () => playTone(523));
  else suspendAudio();
  syncBackgroundSounds();
});
