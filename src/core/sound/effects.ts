// Plays recorded sound effects. Until a recording has loaded, the caller's fallback sounds in its place.

import { getAudioBuses, type StopSound, soundAudible, wakeForSound } from './context';
import { loadSound, type SoundName, soundBuffers } from './recordings';
import { playTone } from './tones';

/** By how much `vary` may raise or lower the pitch. */
const PITCH_VARIATION = 0.04;
/** The time constant and the length of the short fade with which an effect stops, so that it doesn't click. */
const STOP_GLIDE_SECONDS = 0.01;
const STOP_SECONDS = 0.05;

export interface EffectOptions {
  /** Changes the pitch a little each time, so that a repeated sound stays lively. */
  vary?: boolean;
  /** A second request for the same effect within this many ms is ignored. */
  gap?: number;
  /** In ms. */
  delay?: number;
  gain?: number;
}

/** When each effect was last requested, ignored requests left out. */
const effectLastPlayed = new Map<SoundName, number>();

// biome-ignore lint/suspicious/noConfusingVoidType: a fallback may be any plain function
type Fallback = () => StopSound | undefined | void;

export function playSound(
  name: SoundName,
  fallback?: Fallback,
  { vary = false, gap = 0, delay = 0, gain = 1 }: EffectOptions = {},
): StopSound | undefined {
  if (!soundAudible()) return undefined;
  const now = performance.now();
  if (gap > 0 && now - (effectLastPlayed.get(name) ?? Number.NEGATIVE_INFINITY) < gap) return undefined;
  effectLastPlayed.set(name, now);

  const buses = getAudioBuses();
  const buffer = soundBuffers.get(name);
  if (!buses || !buffer) {
    void loadSound(name);
    return playInstead(fallback, delay);
  }
  try {
    const { context, sfx } = buses;
    if (!wakeForSound(context)) return undefined;
    const source = context.createBufferSource();
    const stage = context.createGain();
    source.buffer = buffer;
    source.playbackRate.value = vary ? 1 + (Math.random() * 2 - 1) * PITCH_VARIATION : 1;
    stage.gain.value = gain;
    source.connect(stage).connect(sfx);

    let stopped = false;
    const release = () => {
      stopped = true;
      source.disconnect();
      stage.disconnect();
    };
    source.onended = release;
    source.start(context.currentTime + delay / 1000);
    return () => {
      if (stopped) return;
      stopped = true;
      try {
        stage.gain.setTargetAtTime(0, context.currentTime, STOP_GLIDE_SECONDS);
        source.stop(context.currentTime + STOP_SECONDS);
      } catch {
        release();
      }
    };
  } catch {
    return playInstead(fallback, delay);
  }
}

function playInstead(fallback: Fallback | undefined, delay: number): StopSound | undefined {
  if (!fallback || delay === 0) return fallback?.() ?? undefined;
  let stop: ReturnType<Fallback>;
  const timer = setTimeout(() => {
    stop = fallback();
  }, delay);
  return () => {
    clearTimeout(timer);
    stop?.();
  };
}

/** The small sound with which a thing answers a press. */
export const playTapSound = () => playSound('ui-tap', () => playTone(420, 0.08), { vary: true, gap: 60 });
