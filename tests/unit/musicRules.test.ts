import { describe, expect, it } from 'vitest';
import { sanitizeRecording } from '../../src/activities/Music/recording';
import {
  fairyOfNote,
  heldNotes,
  MELODIES,
  melodyFor,
  melodyStep,
  pianoFrequency,
} from '../../src/activities/Music/rules';

describe('the fairies’ tunes', () => {
  it('tunes the piano to middle C and the C above it', () => {
    expect(pianoFrequency(0)).toBeCloseTo(261.63, 2);
    expect(pianoFrequency(9)).toBe(440);
    expect(pianoFrequency(12)).toBeCloseTo(2 * pianoFrequency(0), 8);
  });

  it('judges an answer by the next note alone', () => {
    const melody = [0, 2, 4];
    for (const [position, answer, correct, next, complete] of [
      [0, 0, true, 1, false],
      [2, 4, true, 3, true],
      [0, 1, false, 0, false],
      [0, fairyOfNote(1), false, 0, false],
      [3, 4, false, 3, false],
      [-1, 0, false, -1, false],
    ] as const) {
      expect(melodyStep(melody, position, answer)).toEqual({ correct, next, complete });
    }
  });

  it('gives each round its own copy of a melody, and starts over after the last', () => {
    expect([-2, 7, 2.9].map(melodyFor)).toEqual([MELODIES[0], MELODIES[2], MELODIES[2]]);
    melodyFor(0).pop();
    expect(melodyFor(0)).toHaveLength(3);
  });

  it('holds a key for as long as anything holds its note', () => {
    const sources = new Map([
      ['touch-1', 7],
      ['key-0', 0],
      ['touch-2', 7],
    ]);
    expect(heldNotes(sources)).toEqual([0, 7]);
    sources.delete('touch-1');
    expect(heldNotes(sources)).toEqual([0, 7]);
  });
});

describe('a stored tune', () => {
  it('keeps the sound notes of a damaged one, in their order', () => {
    const note = { note: 4, at: 10, voice: 1 };
    const damaged = [
      { note: 12, at: 20_000, voice: 3 },
      null,
      { note: 13, at: 0, voice: 0 },
      { note: 2.5, at: 0, voice: 0 },
      { note: 1, at: 20_000.5, voice: 0 },
      { note: 1, at: -1, voice: 0 },
      { note: 1, at: '5', voice: 0 },
      { note: 1, at: Number.NaN, voice: 0 },
      note,
      { note: 0, at: 10 },
    ];
    const sound = sanitizeRecording(damaged);
    expect(sound).toEqual([note, { note: 0, at: 10, voice: 0 }, { note: 12, at: 20_000, voice: 0 }]);
    expect(sound[0]).not.toBe(note);
  });

  it('ends after the first 64 entries, and is empty when it is no list', () => {
    const long = Array.from({ length: 70 }, (_, i) => ({ note: 0, at: 100 - i, voice: 0 }));
    const kept = sanitizeRecording(long);
    expect([kept.length, kept[0].at, kept[63].at]).toEqual([64, 37, 100]);
    for (const value of [{}, 5, null, undefined, 'x']) expect(sanitizeRecording(value)).toEqual([]);
  });
});
