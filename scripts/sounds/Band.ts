// Plays a song as an endless loop: whatever still rings at its end goes on at its beginning.

import { glow } from './instruments';
import { echo } from './room';
import { breakChords, type Note, readChords, readMelody, type TimedChord } from './score';
import { chance, RATE, type Signal, samples } from './signal';

export interface Part {
  level: number;
  /** Where the sound comes from, between -1 (left) and 1 (right). */
  side?: number;
  /** How much of the sound also echoes in the room. */
  room?: number;
}

type Instrument = (pitch: string, seconds: number) => Signal;

export interface Song {
  beatsPerMinute: number;
  meter: number;
  /** The chords of the whole song, which also tell its length. See `readChords`. */
  chords: string;
  /** When in a beat its second half begins: 0.5 is even, 0.66 swings. */
  swing?: number;
  /** How long the room echoes, in seconds. */
  ring?: number;
  /** How large the room is, see `echo`. */
  size?: number;
}

/** The first note comes this long after the loop's seam, so that no note begins right at it. */
const LEAD_SECONDS = 0.05;
/** Each phrase of this many bars grows louder towards its middle, and softer again. */
const PHRASE_BARS = 4;
const PHRASE_SWELL = 0.22;

export class Band {
  private readonly chords: readonly TimedChord[];
  /** The length of a beat in seconds. */
  private readonly beat: number;
  private readonly left: Signal;
  private readonly right: Signal;
  /** What echoes in the room. */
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

  /** Plays a melody from the bar `from` on. */
  sing(from: number, melody: string, instrument: Instrument, part: Part): this {
    const { meter } = this.song;
    const notes = readMelody(melody, meter).map(note => ({ ...note, at: note.at + from * meter }));
    return this.play(from, notes, instrument, part);
  }

  /** Plays the tones of the song's chords one by one, after a pattern, up to the bar `to`. */
  pluck(from: number, to: number, pattern: string, step: number, instrument: Instrument, part: Part): this {
    return this.play(from, breakChords(this.between(from, to), pattern, step), instrument, part);
  }

  /** Plays the song's chords as long soft sounds, each of which lasts into the next one. */
  hold(from: number, to: number, part: Part): this {
    for (const { at, beats, hand } of this.between(from, to)) {
      this.add(at * this.beat, glow(hand, 1.7 * beats * this.beat), part);
    }
    return this;
  }

  /**
   * Plays a rhythm. Each sign of the pattern is a step: "1" (soft) to "9" (loud) is a stroke, any other sign a rest.
   */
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

  /** Plays notes as people do: each a little early or late, and a little softer or louder. */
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

  /** The loop with all that was played and its echo, for the left and the right ear. */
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
