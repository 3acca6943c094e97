// Reads music that is written as text: melodies, chords and patterns. Bars are counted from 0.

export interface Note {
  /** When the note begins, in beats from the start. */
  at: number;
  beats: number;
  pitch: string;
  /** 1 by default. */
  strength?: number;
}

/**
 * Reads a melody such as "E5:1.5 G5 | .:2". Each note has its length in beats after a colon, or is one beat long. "."
 * is a rest, "|" ends a bar. A bar with too few or too many beats is an error.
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
  /** The chord's three tones, in the octaves that lie closest to the other chords. */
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

/** Reads chords such as "C | Am7 | F G". Several chords in a bar are equally long. */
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
 * Plays the tones of chords one by one. Each sign of the pattern is a step of `step` beats: "0", "1" and "2" are the
 * chord's three tones from below, "r" its root, "f" its fifth, any other sign a rest. The pattern starts again with
 * each chord.
 */
export function breakChords(chords: readonly TimedChord[], pattern: string, step: number): Note[] {
  return chords.flatMap(chord =>
    Array.from({ length: Math.round(chord.beats / step) }, (_, index) => {
      const sign = pattern[index % pattern.length]!;
      const pitch = sign === 'r' ? chord.root : sign === 'f' ? chord.fifth : chord.hand[Number(sign)];
      return pitch ? [{ at: chord.at + index * step, beats: step, pitch }] : [];
    }).flat(),
  );
}
