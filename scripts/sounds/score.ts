// Written music: melodies and chords as text, and the band that plays them in a circle, so that the last
// note still rings when the first one sounds again.

import { echo } from './room';
import { chance, RATE, type Signal, samples } from './signal';

export interface Note {
  /** In beats from the beginning. */
  at: number;
  beats: number;
  pitch: string;
}

/**
 * "E5:1.5 G5 | .:2": a note and its beats, one when none are told. A dot rests, a line ends a bar, and a bar
 * that does not add up is refused.
 */
export function readMelody(text: string, meter: number): Note[] {
  const notes: Note[] = [];
  text.split('|').forEach((bar, index) => {
    let at = index * meter;
    for (const word of bar.trim().split(/\s+/)) {
      const [pitch = '', length = '1'] = word.split(':');
      const beats = Number(length);
      if (pitch !== '.') notes.push({ at, beats, pitch });
      at += beats;
    }
    if (Math.abs(at - (index + 1) * meter) > 1e-6) throw new Error(`Bar ${index + 1} is uneven: ${bar}`);
  });
  return notes;
}

interface Chord {
  root: string;
  fifth: string;
  /** Three tones that lie close to those of the other chords. */
  hand: readonly [string, string, string];
}

const CHORDS: Readonly<Record<string, Chord>> = {
  C: { root: 'C3', fifth: 'G2', hand: ['E4', 'G4', 'C5'] },
  'C/E': { root: 'E2', fifth: 'G2', hand: ['E4', 'G4', 'C5'] },
  Cmaj7: { root: 'C3', fifth: 'G3', hand: ['E4', 'G4', 'B4'] },
  Dm7: { root: 'D3', fifth: 'A2', hand: ['F4', 'A4', 'C5'] },
  D7: { root: 'D3', fifth: 'A2', hand: ['F#4', 'A4', 'C5'] },
  Em7: { root: 'E2', fifth: 'B2', hand: ['D4', 'G4', 'B4'] },
  F: { root: 'F2', fifth: 'C3', hand: ['F4', 'A4', 'C5'] },
  Fmaj7: { root: 'F2', fifth: 'C3', hand: ['E4', 'A4', 'C5'] },
  G: { root: 'G2', fifth: 'D3', hand: ['D4', 'G4', 'B4'] },
  G7: { root: 'G2', fifth: 'D3', hand: ['F4', 'G4', 'B4'] },
  Gsus: { root: 'G2', fifth: 'D3', hand: ['F4', 'A4', 'C5'] },
  Am: { root: 'A2', fifth: 'E3', hand: ['E4', 'A4', 'C5'] },
  Am7: { root: 'A2', fifth: 'E3', hand: ['E4', 'G4', 'C5'] },
};

export type TimedChord = Chord & Pick<Note, 'at' | 'beats'>;

/** "C | Am7 | F G": the chords of each bar, which share it evenly. */
export function readChords(text: string, meter: number): TimedChord[] {
  return text.split('|').flatMap((bar, index) => {
    const names = bar.trim().split(/\s+/);
    const beats = meter / names.length;
    return names.map((name, place) => {
      const chord = CHORDS[name];
      if (!chord) throw new Error(`Unknown chord ${name}`);
      return { ...chord, at: index * meter + place * beats, beats };
    });
  });
}

/**
 * Broken chords: one sign for each step of `step` beats. 0, 1 and 2 are the hand's tones from below, "r" and
 * "f" root and fifth, anything else rests. The pattern begins anew with each chord.
 */
export function broken(chords: readonly TimedChord[], pattern: string, step: number): Note[] {
  return chords.flatMap(chord =>
    Array.from({ length: Math.round(chord.beats / step) }, (_, index) => {
      const sign = pattern[index % pattern.length]!;
      const pitch = sign === 'r' ? chord.root : sign === 'f' ? chord.fifth : chord.hand[Number(sign)];
      return pitch ? [{ at: chord.at + index * step, beats: step, pitch }] : [];
    }).flat(),
  );
}

export interface Part {
  level: number;
  /** -1 is left, 1 is right. */
  side?: number;
  /** Share of the room. */
  room?: number;
}

export interface BandSettings {
  beatsPerMinute: number;
  meter: number;
  bars: number;
  /** How late the second half of a beat comes: 0.5 is even, 0.66 swings. */
  swing?: number;
  /** Seconds the room rings, and how large it is. */
  ring?: number;
  size?: number;
}

/** The first note comes a moment after the seam, where everything else is only ringing. */
const LEAD_SECONDS = 0.05;

export class Band {
  private readonly left: Signal;
  private readonly right: Signal;
  private readonly send: Signal;
  private readonly beat: number;

  constructor(private readonly settings: BandSettings) {
    this.beat = 60 / settings.beatsPerMinute;
    const length = samples(this.beat * settings.meter * settings.bars);
    this.left = new Float64Array(length);
    this.right = new Float64Array(length);
    this.send = new Float64Array(length);
  }

  /** No player is a machine: each note comes a little early or late, and a little softer or louder. */
  play(notes: readonly Note[], instrument: (pitch: string, seconds: number) => Signal, part: Part): this {
    const { meter, swing = 0.5 } = this.settings;
    for (const { at, beats, pitch } of notes) {
      const whole = Math.floor(at + 1e-6);
      const inside = at - whole;
      const swung = inside < 0.5 ? inside * 2 * swing : swing + (inside - 0.5) * 2 * (1 - swing);
      const accent = at % meter === 0 ? 1.08 : inside === 0 ? 1 : 0.9;
      const seconds = LEAD_SECONDS + (whole + swung) * this.beat + chance(-0.006, 0.006);
      this.add(seconds, instrument(pitch, beats * this.beat), {
        ...part,
        level: part.level * accent * chance(0.9, 1.06),
      });
    }
    return this;
  }

  /** Strokes of a drum, a block or sand: one sign a step, from "1" (soft) to "9"; anything else rests. */
  beatPattern(
    pattern: string,
    step: number,
    from: number,
    to: number,
    stroke: () => Signal,
    part: Part,
  ): this {
    const signs = pattern.replaceAll(' ', '');
    const { meter } = this.settings;
    const beats = signs.length * step;
    if (beats % meter && meter % beats) throw new Error(`"${pattern}" drifts against the bars`);
    const notes: Note[] = [];
    for (let index = 0; index * step < (to - from) * meter; index++) {
      const strength = Number(signs[index % signs.length]);
      if (strength) notes.push({ at: from * meter + index * step, beats: step, pitch: `${strength}` });
    }
    return this.play(notes, strength => stroke().map(sample => (sample * Number(strength)) / 9), part);
  }

  add(seconds: number, sound: Signal, { level, side = 0, room = 0.3 }: Part): void {
    const start = samples(seconds);
    const toLeft = level * Math.cos((Math.PI / 4) * (1 + side));
    const toRight = level * Math.sin((Math.PI / 4) * (1 + side));
    for (let index = 0; index < sound.length; index++) {
      const at = (start + index) % this.left.length;
      this.left[at]! += sound[index]! * toLeft;
      this.right[at]! += sound[index]! * toRight;
      this.send[at]! += sound[index]! * level * room;
    }
  }

  /** Everything played, with the room around it, as a circle of two channels. */
  record(): [Signal, Signal] {
    const { ring = 1.2, size = 1.1 } = this.settings;
    const around = echo(this.send, ring, size);
    const ears: [Signal, Signal] = [this.left, this.right];
    ears.forEach((ear, side) => {
      around[side]!.forEach((sample, index) => {
        ear[index % ear.length]! += sample;
      });
    });
    return ears;
  }

  get seconds(): number {
    return this.left.length / RATE;
  }
}
