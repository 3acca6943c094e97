// Written music: melodies and chords as text, and the band that plays them in a circle, so that the last
// note still rings when the first one sounds again. Bars are counted from 0.

import { echo } from './room';
import { chance, RATE, type Signal, samples } from './signal';

interface Note {
  /** In beats from the beginning. */
  at: number;
  beats: number;
  pitch: string;
}

/**
 * "E5:1.5 G5 | .:2": a note and its beats, one when none are told. A dot rests, a line ends a bar, and a bar
 * that does not add up is refused.
 */
function readMelody(text: string, meter: number): Note[] {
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

type TimedChord = Chord & Pick<Note, 'at' | 'beats'>;

/** "C | Am7 | F G": the chords of each bar, which share it evenly. */
function readChords(text: string, meter: number): TimedChord[] {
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
function breakChords(chords: readonly TimedChord[], pattern: string, step: number): Note[] {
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

type Instrument = (pitch: string, seconds: number) => Signal;

export interface Song {
  beatsPerMinute: number;
  meter: number;
  /** The chords of the whole song; they also tell how long it is. */
  chords: string;
  /** How late the second half of a beat comes: 0.5 is even, 0.66 swings. */
  swing?: number;
  /** Seconds the room rings, and how large it is. */
  ring?: number;
  size?: number;
}

/** The first note comes a moment after the seam, where everything else is only ringing. */
const LEAD_SECONDS = 0.05;
/** A phrase grows towards its middle and comes to rest. */
const PHRASE_BARS = 4;
const PHRASE_SWELL = 0.22;

export class Band {
  readonly chords: readonly TimedChord[];
  /** Seconds. */
  readonly beat: number;
  private readonly left: Signal;
  private readonly right: Signal;
  private readonly send: Signal;

  constructor(private readonly song: Song) {
    this.chords = readChords(song.chords, song.meter);
    this.beat = 60 / song.beatsPerMinute;
    const length = samples(this.beat * song.meter * song.chords.split('|').length);
    this.left = new Float64Array(length);
    this.right = new Float64Array(length);
    this.send = new Float64Array(length);
  }

  get seconds(): number {
    return this.left.length / RATE;
  }

  /** A melody from the bar `from` on. */
  sing(from: number, melody: string, instrument: Instrument, part: Part): this {
    const { meter } = this.song;
    const notes = readMelody(melody, meter).map(note => ({ ...note, at: note.at + from * meter }));
    return this.play(from, notes, instrument, part);
  }

  /** The song's chords, broken after a pattern, up to the bar `to`. */
  pluck(from: number, to: number, pattern: string, step: number, instrument: Instrument, part: Part): this {
    const { meter } = this.song;
    const chords = this.chords.filter(({ at }) => at >= from * meter && at < to * meter);
    return this.play(from, breakChords(chords, pattern, step), instrument, part);
  }

  /** Strokes of a drum, a block or sand: one sign a step, from "1" (soft) to "9"; anything else rests. */
  tap(from: number, to: number, pattern: string, step: number, stroke: () => Signal, part: Part): this {
    const { meter } = this.song;
    const signs = pattern.replaceAll(' ', '');
    const beats = signs.length * step;
    if (beats % meter && meter % beats) throw new Error(`"${pattern}" drifts against the bars`);
    const notes: Note[] = [];
    for (let index = 0; index * step < (to - from) * meter; index++) {
      const strength = Number(signs[index % signs.length]);
      if (strength) notes.push({ at: from * meter + index * step, beats: step, pitch: `${strength}` });
    }
    return this.play(from, notes, strength => stroke().map(sample => (sample * Number(strength)) / 9), part);
  }

  /** No player is a machine: each note comes a little early or late, and a little softer or louder. */
  private play(from: number, notes: readonly Note[], instrument: Instrument, part: Part): this {
    const { meter, swing = 0.5 } = this.song;
    for (const { at, beats, pitch } of notes) {
      const whole = Math.floor(at + 1e-6);
      const inside = at - whole;
      const swung = inside < 0.5 ? inside * 2 * swing : swing + (inside - 0.5) * 2 * (1 - swing);
      const accent = at % meter === 0 ? 1.08 : inside === 0 ? 1 : 0.9;
      const phrase = ((at / meter - from) / PHRASE_BARS) % 1;
      const swell = 1 + PHRASE_SWELL * (Math.sin(Math.PI * phrase) - 0.64);
      this.add((whole + swung) * this.beat + chance(-0.006, 0.006), instrument(pitch, beats * this.beat), {
        ...part,
        level: part.level * accent * swell * chance(0.9, 1.06),
      });
    }
    return this;
  }

  add(seconds: number, sound: Signal, { level, side = 0, room = 0.3 }: Part): void {
    const start = samples(LEAD_SECONDS + seconds);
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
    const { ring = 1.2, size = 1.1 } = this.song;
    const around = echo(this.send, ring, size);
    const ears: [Signal, Signal] = [this.left, this.right];
    ears.forEach((ear, side) => {
      around[side]!.forEach((sample, index) => {
        ear[index % ear.length]! += sample;
      });
    });
    return ears;
  }
}
