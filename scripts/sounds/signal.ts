// The basic tools for making sounds: samples, values that change over time, repeatable random numbers, layers and
// filters.

export const RATE = 44100;

/** One channel of samples. */
export type Signal = Float64Array;

/** A value that is constant, or that moves through the given points of [seconds, value] with soft corners. */
export type Line = number | readonly (readonly [number, number])[];

export const samples = (seconds: number) => Math.round(seconds * RATE);
export const silence = (seconds: number): Signal => new Float64Array(samples(seconds));

/**
 * Reads a line such as "0:200 .3:450", which is 200 at the start and 450 after 0.3 s. `stretch` and `lift` scale both.
 */
export function line(points: string, stretch = 1, lift = 1): Line {
  return points.split(' ').map(point => {
    const [time = 0, value = 0] = point.split(':').map(Number);
    return [time * stretch, value * lift] as const;
  });
}

export function valueAt(line: Line, time: number): number {
  if (typeof line === 'number') return line;
  let before = line[0]!;
  for (const point of line) {
    if (point[0] > time) {
      if (point === before) break;
      const way = (time - before[0]) / (point[0] - before[0]);
      return before[1] + (point[1] - before[1]) * (0.5 - 0.5 * Math.cos(Math.PI * way));
    }
    before = point;
  }
  return before[1];
}

let state = 1;

/** Restarts the random numbers for a sound, so that it is the same whether it is made alone or with all others. */
export function seedChance(name: string): void {
  state = 0x9e3779b9;
  for (const letter of name) state = Math.imul(state ^ letter.charCodeAt(0), 0x01000193);
}

export function chance(from = 0, to = 1): number {
  state = (state + 0x6d2b79f5) | 0;
  let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
  mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
  return from + (((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32) * (to - from);
}

export function noise(seconds: number): Signal {
  return silence(seconds).map(() => chance(-1, 1));
}

/** Multiplies a sound by a line, for example to fade it. */
export function shape(signal: Signal, level: Line): Signal {
  return signal.map((sample, index) => sample * valueAt(level, index / RATE));
}

export type Layer = readonly [at: number, signal: Signal, gain?: number];

/** Mixes sounds, each of which starts at its own second. */
export function layers(...parts: readonly Layer[]): Signal {
  const length = Math.max(...parts.map(([at, signal]) => samples(at) + signal.length));
  const sum = new Float64Array(length);
  for (const part of parts) mixInto(sum, part);
  return sum;
}

function mixInto(target: Signal, [at, signal, gain = 1]: Layer): void {
  const start = samples(at);
  const end = Math.min(signal.length, target.length - start);
  for (let index = 0; index < end; index++) target[start + index]! += signal[index]! * gain;
}

type FilterKind = 'low' | 'band' | 'high';

/** A state-variable filter whose pitch may move. A higher `focus` rings more and lets less through. */
export function filter(signal: Signal, kind: FilterKind, pitch: Line, focus = 0.7): Signal {
  const out = new Float64Array(signal.length);
  const damping = 1 / focus;
  let low = 0;
  let band = 0;
  let bend = 0;
  for (let index = 0; index < signal.length; index++) {
    if (index % 16 === 0) {
      bend = Math.tan((Math.PI * Math.min(valueAt(pitch, index / RATE), RATE * 0.45)) / RATE);
    }
    const high = (signal[index]! - (damping + bend) * band - low) / (1 + bend * (bend + damping));
    const nextBand = band + bend * high;
    const nextLow = low + bend * nextBand;
    out[index] = kind === 'low' ? nextLow : kind === 'high' ? high : nextBand * damping;
    band = nextBand + bend * high;
    low = nextLow + bend * nextBand;
  }
  return out;
}

/** Scales a sound so that its highest peak is 1. */
export function full(signal: Signal): Signal {
  const peak = signal.reduce((most, sample) => Math.max(most, Math.abs(sample)), 1e-9);
  return signal.map(sample => sample / peak);
}

const SEMITONES: Readonly<Record<string, number>> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

/** "A4" is 440 Hz; "F#5" and "Bb3" work too. */
export function hertz(note: string): number {
  const [, letter, accidental, octave] = /^([A-G])([#b]?)(\d)$/.exec(note) ?? [];
  if (!letter || !octave) throw new Error(`"${note}" is no note`);
  const bend = accidental === '#' ? 1 : accidental === 'b' ? -1 : 0;
  return 440 * 2 ** ((SEMITONES[letter]! + bend - 9) / 12 + Number(octave) - 4);
}
