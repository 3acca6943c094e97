// A hidden page plays nothing and draws nothing.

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
