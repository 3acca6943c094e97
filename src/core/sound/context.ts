// The page's one audio context, its three volume controls ("buses"), and the rule that tells when sound may be heard.

import { settings } from '../settings';
import { cancelSpeech } from './speech';

/** Stops a sound early. Calling it again, or after the sound has ended, does nothing. */
export type StopSound = () => void;

export interface AudioBuses {
  context: AudioContext;
  sfx: GainNode;
  music: GainNode;
  ambience: GainNode;
}

/** How loud each kind of recording is at full volume. */
const BUS_LEVELS = { sfx: 0.4, music: 0.16, ambience: 0.05 };

export type Bus = keyof typeof BUS_LEVELS;

/** The time constant with which the sound follows the volume slider. */
const VOLUME_GLIDE_SECONDS = 0.04;

/** A context whose clock has stood still for this long is kept silent by the system, such as while a phone rings. */
const STALLED_MS = 1000;

let audioContext: AudioContext | undefined;
let audioBuses: AudioBuses | undefined;
let hushed = false;
/** The context's own time, and when it was first seen. */
let clock = { time: -1, since: 0 };

/** Runs `act` without letting it start any sound. */
export function silently(act: () => void): void {
  hushed = true;
  try {
    act();
  } finally {
    hushed = false;
  }
}

export function soundAudible(): boolean {
  return (
    !hushed && settings.sound && settings.volume > 0 && globalThis.document?.visibilityState === 'visible'
  );
}

export function getAudioContext(create = true): AudioContext | undefined {
  if (!audioContext && create) {
    try {
      audioContext = new AudioContext();
    } catch {
      // The device refuses sound: the game stays playable without it.
    }
  }
  return audioContext;
}

export function getAudioBuses(create = true): AudioBuses | undefined {
  const context = getAudioContext(create);
  if (!context) return undefined;
  if (audioBuses?.context !== context) {
    const bus = (name: Bus) => {
      const stage = context.createGain();
      stage.gain.value = BUS_LEVELS[name] * settings.volume;
      stage.connect(context.destination);
      return stage;
    };
    audioBuses = { context, sfx: bus('sfx'), music: bus('music'), ambience: bus('ambience') };
  }
  return audioBuses;
}

/**
 * Resumes the context without looking at its state: after a phone call some devices report "interrupted", and a context
 * that was suspended a moment ago may still report "running".
 */
export function resumeAudio(context: AudioContext): void {
  context.resume().catch(() => {});
}

/**
 * Wakes the context for a short sound. Returns false if its clock stands still: a sound would only begin when it goes
 * on, together with all others from that time.
 */
export function wakeForSound(context: AudioContext): boolean {
  resumeAudio(context);
  const now = performance.now();
  const time = context.currentTime;
  if (time !== clock.time) clock = { time, since: now };
  return now - clock.since < STALLED_MS;
}

/** Stops all sound at once, speech too. */
export function suspendAudio(): void {
  cancelSpeech();
  audioContext?.suspend().catch(() => {});
}

export function setBusVolumes(): void {
  const buses = getAudioBuses(false);
  if (!buses) return;
  const volume = settings.sound ? settings.volume : 0;
  for (const name of Object.keys(BUS_LEVELS) as Bus[]) {
    buses[name].gain.setTargetAtTime(
      BUS_LEVELS[name] * volume,
      buses.context.currentTime,
      VOLUME_GLIDE_SECONDS,
    );
  }
}
