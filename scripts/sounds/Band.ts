// Plays a song in a circle, so that the last note still rings when the first one sounds again.

import { glow } from './instruments';
import { echo } from './room';
import { breakChords, type Note, readChords, readMelody, type TimedChord } from './score';
import { chance, RATE, type Signal, samples } from './signal';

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
  private readonly chords: readonly TimedChord[];
  /** Seconds. */
  private readonly beat: number;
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
    return this.play(from, breakChords(this.between(from, to), pattern, step), instrument, part);
  }

  /** The song's chords as soft light: each still glows when the next one comes. */
  hold(from: number, to: number, part: Part): this {
    for (const { at, beats, hand } of this.between(from, to)) {
      this.add(at * this.beat, glow(hand, 1.7 * beats * this.beat), part);
    }
    return this;
  }

  /** Strokes of a drum, a block or sand: one sign a step, from "1" (soft) to "9"; anything else rests. */
  tap(from: number, to: number, pattern: string, step: number, stroke: () => Signal, part: Part): this {
    const { meter } = this.song;
    const signs = pattern.replaceAll(' ', '');
    const beats = signs.length * step;
    if (beats % meter && meter % beats) throw new Error(`"${pattern}" drifts against the bars`);
    const notes: Note[] = [];
    for (let index = 0; index * step < (to - from) * meter; index++) {
      const strength = Number(signs[index % signs.length]) / 9;
      if (strength) notes.push({ at: from * meter + index * step, beats: step, pitch: '', strength });
    }
    return this.play(from, notes, () => stroke(), part);
  }

  private between(from: number, to: number): readonly TimedChord[] {
    const { meter } = this.song;
    return this.chords.filter(({ at }) => at >= from * meter && at < to * meter);
  }

  /** No player is a machine: each note comes a little early or late, and a little softer or louder. */
  private play(from: number, notes: readonly Note[], instrument: Instrument, part: Part): this {
    const { meter, swing = 0.5 } = this.song;
    for (const { at, beats, pitch, strength = 1 } of notes) {
      const whole = Math.floor(at + 1e-6);
      const inside = at - whole;
      const swung = inside < 0.5 ? inside * 2 * swing : swing + (inside - 0.5) * 2 * (1 - swing);
      const accent = at % meter === 0 ? 1.08 : inside === 0 ? 1 : 0.9;
      const phrase = ((at / meter - from) / PHRASE_BARS) % 1;
      const swell = 1 + PHRASE_SWELL * (Math.sin(Math.PI * phrase) - 0.64);
      this.add((whole + swung) * this.beat + chance(-0.006, 0.006), instrument(pitch, beats * this.beat), {
        ...part,
        level: part.level * strength * accent * swell * chance(0.9, 1.06),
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
