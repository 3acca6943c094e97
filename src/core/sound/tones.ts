// Sounds without a recording: single tones, gliding tones, and three short signals made of them.

import { settings } from '../settings';
import { getAudioContext, type StopSound, soundAudible, wakeForSound } from './context';

const TONE_GAIN = 0.115;
const TONE_ATTACK_SECONDS = 0.015;
const SWEEP_ATTACK_SECONDS = 0.012;
/** An exponential fade can't reach 0, so it ends at this gain, which nobody hears. */
const INAUDIBLE = 0.001;

/** C5, E5 and G5, each a little after the one before. */
const REWARD_NOTES = [523.25, 659.25, 783.99];
const REWARD_NOTE_GAP_MS = 85;

interface Voice {
  frequency: number;
  glideTo?: number;
  seconds: number;
  wave: OscillatorType;
  gain: number;
  attack: number;
  delay: number;
}

function startVoice(voice: Voice): StopSound | undefined {
  if (!soundAudible()) return undefined;
  const context = getAudioContext();
  if (!context) return undefined;
  try {
    if (!wakeForSound(context)) return undefined;
    const start = context.currentTime + voice.delay;
    const end = start + voice.seconds;
    const oscillator = context.createOscillator();
    const stage = context.createGain();
    oscillator.type = voice.wave;
    oscillator.frequency.setValueAtTime(voice.frequency, start);
    if (voice.glideTo) oscillator.frequency.exponentialRampToValueAtTime(voice.glideTo, end);
    stage.gain.setValueAtTime(0, start);
    stage.gain.linearRampToValueAtTime(voice.gain * settings.volume, start + voice.attack);
    stage.gain.exponentialRampToValueAtTime(INAUDIBLE, end);
    oscillator.connect(stage).connect(context.destination);

    let ended = false;
    const release = () => {
      ended = true;
      oscillator.disconnect();
      stage.disconnect();
    };
    oscillator.onended = release;
    oscillator.start(start);
    oscillator.stop(end);
    return () => {
      if (ended) return;
      try {
        oscillator.stop();
      } catch {
        // `release` silences it all the same.
      }
      release();
    };
  } catch {
    return undefined;
  }
}

export function playTone(
  frequency = 440,
  seconds = 0.18,
  wave: OscillatorType = 'sine',
): StopSound | undefined {
  return startVoice({ frequency, seconds, wave, gain: TONE_GAIN, attack: TONE_ATTACK_SECONDS, delay: 0 });
}

/** A tone that glides from one pitch to another. `gain` is its loudest point at full volume, `delay` is in seconds. */
export function playSweep(
  fromHz: number,
  toHz: number,
  seconds: number,
  wave: OscillatorType,
  gain: number,
  delay = 0,
): StopSound | undefined {
  return startVoice({
    frequency: fromHz,
    glideTo: toHz,
    seconds,
    wave,
    gain,
    attack: SWEEP_ATTACK_SECONDS,
    delay,
  });
}

export function playRewardChime(): StopSound {
  const sounding: (StopSound | undefined)[] = [];
  const timers = REWARD_NOTES.map((frequency, index) =>
    setTimeout(() => sounding.push(playTone(frequency, 0.25)), index * REWARD_NOTE_GAP_MS),
  );
  return () => {
    timers.forEach(clearTimeout);
    for (const stop of sounding) stop?.();
  };
}

/** For a move that is right, but comes too early. */
export function playNotYetTone(): StopSound | undefined {
  return playSweep(520, 330, 0.2, 'triangle', 0.08);
}

export function playOopsTone(): StopSound {
  const first = playSweep(330, 320, 0.13, 'sine', 0.1);
  const second = playSweep(250, 240, 0.2, 'sine', 0.1, 0.14);
  return () => {
    first?.();
    second?.();
  };
}
