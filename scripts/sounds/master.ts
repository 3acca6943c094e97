// Brings every recording to the same loudness, keeps its peaks below the ceiling and its ends at zero.

import { chance, filter, RATE, type Signal, samples } from './signal';

const CEILING = 0.89;
/** How far the limiter looks around a peak. */
const LOOK_SECONDS = 0.004;
const WINDOW_SECONDS = 0.2;
const EFFECT_LOUDNESS = 0.28;
const LOOP_LOUDNESS = 0.13;
/** Below this an effect has ended. */
const INAUDIBLE = 0.006;
const FADE_IN_SECONDS = 0.001;
const FADE_OUT_SECONDS = 0.06;

const energy = (signal: Signal, from: number, to: number) => {
  let sum = 0;
  for (let index = from; index < Math.min(to, signal.length); index++) sum += signal[index]! ** 2;
  return sum;
};

/** What a tablet's small speaker leaves of a sound. */
const heard = (signal: Signal) => filter(signal, 'high', 180);

/** The strength of the loudest fifth of a second. */
export function loudness(signal: Signal): number {
  const sound = heard(signal);
  const window = samples(WINDOW_SECONDS);
  let most = 0;
  for (let from = 0; from < Math.max(1, sound.length - window / 2); from += window >> 3) {
    most = Math.max(most, energy(sound, from, from + window));
  }
  return Math.sqrt(most / window);
}

/** Turns peaks down gently before they come, all channels alike. */
function limit(channels: Signal[]): Signal[] {
  const length = channels[0]!.length;
  const reach = samples(LOOK_SECONDS);
  const gain = new Float64Array(length).fill(1);
  for (let index = 0; index < length; index++) {
    const peak = Math.max(...channels.map(channel => Math.abs(channel[index]!)));
    if (peak <= CEILING) continue;
    for (let near = -reach; near <= reach; near++) {
      const at = (index + near + length) % length;
      gain[at] = Math.min(gain[at]!, CEILING / peak);
    }
  }
  // The running mean of a held minimum never rises above what the peak needs.
  let sum = 0;
  for (let near = -reach; near < reach; near++) sum += gain[(near + length) % length]!;
  const smooth = gain.map((_, index) => {
    sum += gain[(index + reach) % length]!;
    const mean = sum / (2 * reach + 1);
    sum -= gain[(index - reach + length) % length]!;
    return mean;
  });
  return channels.map(channel => channel.map((sample, index) => sample * smooth[index]!));
}

export function masterEffect(raw: Signal, level = 1): Signal {
  let sound = filter(raw, 'high', 50);
  for (let pass = 0; pass < 4; pass++) {
    const gain = (EFFECT_LOUDNESS * level) / loudness(sound);
    sound = limit([sound.map(sample => sample * gain)])[0]!;
  }
  let end = sound.length;
  while (end > 1 && Math.abs(sound[end - 1]!) < INAUDIBLE) end--;
  const fadeIn = samples(FADE_IN_SECONDS);
  const fadeOut = samples(FADE_OUT_SECONDS);
  end = Math.min(end + fadeOut / 2, sound.length);
  // A little silence on both sides keeps the encoder's blur away from the edges.
  const out = new Float64Array(end + 2 * fadeIn + samples(0.01));
  for (let index = 0; index < end; index++) {
    out[index + fadeIn] = sound[index]! * Math.min(1, index / fadeIn, (end - 1 - index) / fadeOut);
  }
  return out;
}

export function masterLoop(channels: Signal[]): Signal[] {
  const sum = channels.reduce((all, channel) => all + energy(heard(channel), 0, channel.length), 0);
  const gain = LOOP_LOUDNESS / Math.sqrt(sum / channels.length / channels[0]!.length);
  return limit(channels.map(channel => channel.map(sample => sample * gain)));
}

/** 16-bit samples, interleaved, with a breath of noise in place of rounding steps. */
export function toPcm(channels: readonly Signal[]): Buffer {
  const length = channels[0]!.length;
  const pcm = Buffer.alloc(length * channels.length * 2);
  for (let index = 0; index < length; index++) {
    channels.forEach((channel, side) => {
      const sample = channel[index]!;
      const dither = sample === 0 ? 0 : chance(-0.5, 0.5);
      pcm.writeInt16LE(Math.round(sample * 32767 + dither), (index * channels.length + side) * 2);
    });
  }
  return pcm;
}

export const lengthOf = (signal: Signal) => signal.length / RATE;
