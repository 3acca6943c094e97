// Stops the sound and the running game while the page is hidden.

import { suspendAudio, syncBackgroundSounds } from '../core/sound';
import { shell } from './state';

export function followPageVisibility(): void {
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) {
      shell.activityGame?.loop.sleep();
      suspendAudio();
    } else {
      shell.activityGame?.loop.wake();
    }
    syncBackgroundSounds();
  });
}
