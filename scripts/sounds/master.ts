// Finishes each recording: brings it to the common loudness, limits its peaks, and lets it begin and end in silence.

import { chance, filter, full, RATE, type Signal, samples } from './signal';

const CEILING = 0.89;
/** How early the limiter turns a peak down. In music slowly, since quick changes would sound rough there. */
const EFFECT_LOOK_SECONDS = 0.004;
const LOOP_LOOK_SECONDS = 0.035;
const WINDOW_SECONDS = 0.2;
/** The loudness of effects and loops. Both leave room for the game's own tones and for speech. */
const EFFECT_LOUDNESS = 0.13;
const LOOP_LOUDNESS = 0.065;
/** An effect's peak is turned down by no more than this factor, so that a knock stays a knock. */
const MOST_SQUEEZE = 2;
/**
 * The highest peak of a loop. Lower than for effects, since the encoder raises the peaks of noise, such as the sea's.
 */
const LOOP_CEILING = 0.76;
/** An effect ends where it stays below this. */
const INAUDIBLE = 0.003;
const FADE_IN_SECONDS = 0.001;
const FADE_OUT_SECONDS = 0.06;
/** The silence before and after an effect, since the encoder blurs the edges. */
const QUIET_START_SECONDS = 0.005;
const QUIET_END_SECONDS = 0.01;

const energy = (signal: Signal, from: number, to: number) => {
  let sum = 0;
  for (let index = from; index < Math.min(to, signal.length); index++) sum += signal[index]! ** 2;
  return sum;
};

/** A sound as a tablet's small speaker plays it, without its low tones. */
const heard = (signal: Signal) => filter(signal, 'high', 400);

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

/** Turns peaks down, gently and before they come, on all channels alike. */
function limit(channels: Signal[], ceiling: number, look: number): Signal[] {
  const length = channels[0]!.length;
  const reach = samples(look);
  const gain = new Float64Array(length).fill(1);
  for (let index = 0; index < length; index++) {
    const peak = Math.max(...channels.map(channel => Math.abs(channel[index]!)));
    if (peak <= ceiling) continue;
    for (let near = -reach; near <= reach; near++) {
      const at = (index + near + length) % length;
      gain[at] = Math.min(gain[at]!, ceiling / peak);
    }
  }
  // The mean of the lowest gains around a point is never higher than the peak allows.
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

export function masterEffect(raw: Signal): Signal {
  const clean = full(filter(raw, 'high', 50));
  let gain = EFFECT_LOUDNESS / loudness(clean);
  let sound = clean;
  for (let pass = 0; pass < 4; pass++) {
    gain = Math.min(gain, CEILING * MOST_SQUEEZE);
    sound = limit([clean.map(sample => sample * gain)], CEILING, EFFECT_LOOK_SECONDS)[0]!;
    gain *= EFFECT_LOUDNESS / loudness(sound);
  }
  let end = sound.length;
  while (end > 1 && Math.abs(sound[end - 1]!) < INAUDIBLE) end--;
  const fadeIn = samples(FADE_IN_SECONDS);
  const fadeOut = samples(FADE_OUT_SECONDS);
  const start = samples(QUIET_START_SECONDS);
  end = Math.min(end + fadeOut / 2, sound.length);
  const out = new Float64Array(start + end + samples(QUIET_END_SECONDS));
  for (let index = 0; index < end; index++) {
    out[start + index] = sound[index]! * Math.min(1, index / fadeIn, (end - 1 - index) / fadeOut);
  }
  return out;
}

export function masterLoop(channels: Signal[]): Signal[] {
  const sum = channels.reduce((all, channel) => all + energy(heard(channel), 0, channel.length), 0);
  const gain = LOOP_LOUDNESS / Math.sqrt(sum / channels.length / channels[0]!.length);
  return limit(
    channels.map(channel => channel.map(sample => sample * gain)),
    LOOP_CEILING,
    LOOP_LOOK_SECONDS,
  );
}

/** The sound as 16-bit samples, the channels interleaved. A little noise hides the rounding. */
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
