// The notes of the lanterns: each kind of firefly has its own. They fall silent as soon as the sound is off.

import { settings } from '../../core/settings';
import { playTone, type StopSound } from '../../core/sound';

const NOTES = [523.25, 659.25, 783.99];

const silent = () => !settings.sound || settings.volume <= 0 || document.hidden;

export class LanternVoices {
  /** When each sounding note ends, in ms of the page's clock. */
  readonly voices = new Map<StopSound, number>();

  note(kind: number, seconds = 0.3): void {
    if (silent()) return;
    const stop = playTone(NOTES[kind % NOTES.length], seconds, 'sine');
    if (stop) this.voices.set(stop, performance.now() + 1000 * seconds);
  }

  stop(): void {
    for (const stop of this.voices.keys()) stop();
    this.voices.clear();
  }

  /** Call this once a frame. */
  sync(): void {
    if (silent()) return this.stop();
    const now = performance.now();
    for (const [stop, end] of this.voices) {
      if (now < end) continue;
      stop();
      this.voices.delete(stop);
    }
  }

  dispose(): void {
    this.stop();
  }
}
