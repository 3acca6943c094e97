// Holds on to a scene's sounds and delayed calls, so that one call silences everything when play stops.

import {
  type EffectOptions,
  playSound,
  playTone,
  quietForTune,
  type SoundName,
  type StopSound,
} from '../../core/sound';

type Timer = ReturnType<typeof setTimeout>;

const AFTER_TONE_MS = 50;
const EFFECT_MS = 4000;
const LISTEN_MS = 50;
/**
 * For sounds that answer a child's moves: the least time between two of them, or drumming fingers would pile them up.
 */
export const DRUMMED = { gap: 250 };

export class PlaybackTracker {
  private readonly timers = new Set<Timer>();
  private readonly voices = new Map<StopSound, Timer>();

  get activeVoiceCount(): number {
    return this.voices.size;
  }

  get pendingCount(): number {
    return this.timers.size;
  }

  /** Returns a function that cancels the call. */
  after(ms: number, callback: () => void): () => void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      callback();
    }, ms);
    this.timers.add(timer);
    return () => {
      clearTimeout(timer);
      this.timers.delete(timer);
    };
  }

  /** Begins a tune as soon as no sentence is being spoken. Returns a function that cancels it. */
  afterSpeech(begin: () => void): () => void {
    const quiet = quietForTune();
    let cancel = () => {};
    const look = () => {
      if (quiet()) begin();
      else cancel = this.after(LISTEN_MS, look);
    };
    look();
    return () => cancel();
  }

  sound(frequency: number, seconds: number, wave?: OscillatorType): void {
    this.track(playTone(frequency, seconds, wave), seconds * 1000 + AFTER_TONE_MS);
  }

  /** Plays a recording, or the fallback, which ends by itself and is not tracked. */
  sample(name: SoundName, fallback?: () => unknown, options?: EffectOptions): void {
    const silentFallback = () => {
      fallback?.();
    };
    this.track(playSound(name, silentFallback, options), EFFECT_MS);
  }

  stop(): void {
    for (const timer of this.timers) clearTimeout(timer);
    this.timers.clear();
    for (const [stop, timer] of this.voices) {
      clearTimeout(timer);
      stop();
    }
    this.voices.clear();
  }

  private track(stop: StopSound | undefined, ms: number): void {
    if (!stop) return;
    const timer = setTimeout(() => {
      this.voices.delete(stop);
      stop();
    }, ms);
    this.voices.set(stop, timer);
  }
}
