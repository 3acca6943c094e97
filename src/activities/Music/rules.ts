// The notes and keys of the fairies' piano, the tunes that they teach, and the check of a child's answer. Notes
// count semitones from middle C (0) to the C above it (12).

/** What the child can touch: a key by its note, a fairy by her place, or one of the controls on the piano. */
export type MusicThing =
  | readonly [kind: 'key' | 'fairy', number: number]
  | readonly [control: 'lesson' | 'free' | 'record' | 'play-recording' | 'voice'];

export const WHITE_KEYS = [0, 2, 4, 5, 7, 9, 11, 12] as const;
export const BLACK_KEYS = [1, 3, 6, 8, 10] as const;
/** The note of each fairy, from left to right. */
export const FAIRY_NOTES = [0, 2, 4, 7, 9] as const;
/** The letter of a computer's keyboard that plays each note. */
export const PIANO_LETTERS = ['A', 'W', 'S', 'E', 'D', 'F', 'T', 'G', 'Y', 'H', 'U', 'J', 'K'] as const;

/** Each tune is a list of fairies, by their places. */
export const MELODIES: readonly (readonly number[])[] = [
  [0, 2, 4],
  [1, 3, 2, 0],
  [4, 2, 3, 1, 0],
  [0, 1, 2, 4, 3, 2],
  [3, 1, 4, 2, 0, 1],
];

/** How many tunes earn the sticker. */
export const TUNES_TO_WIN = 3;

interface Tone {
  /** The tone's frequency, as a multiple of the note's. */
  times: number;
  seconds: number;
  wave: OscillatorType;
}

/** The sounds of the voice box: warm piano, music box, soft synth. The tones of a note start together. */
export const VOICES: readonly (readonly Tone[])[] = [
  [
    { times: 1, seconds: 0.8, wave: 'triangle' },
    { times: 2, seconds: 0.12, wave: 'sine' },
  ],
  [
    { times: 2, seconds: 0.7, wave: 'sine' },
    { times: 4, seconds: 0.15, wave: 'sine' },
  ],
  [{ times: 1, seconds: 0.65, wave: 'sine' }],
];
export const FAIRY_VOICE = 2;

/** In Hz. */
export function pianoFrequency(note: number): number {
  return 440 * 2 ** ((note - 9) / 12);
}

interface MelodyStep {
  correct: boolean;
  next: number;
  complete: boolean;
}

export function melodyStep(melody: readonly number[], position: number, answer: number): MelodyStep {
  const correct = position in melody && melody[position] === answer;
  const next = correct ? position + 1 : position;
  return { correct, next, complete: correct && next === melody.length };
}

export function melodyFor(round: number): number[] {
  return [...MELODIES[Math.floor(Math.max(0, round)) % MELODIES.length]];
}

/** -1 for a key without a fairy. */
export function fairyOfNote(note: number): number {
  return (FAIRY_NOTES as readonly number[]).indexOf(note);
}

/** The notes that are held down now, whether by fingers, letters, the fairies or a recording. */
export function heldNotes(sources: ReadonlyMap<string, number>): number[] {
  return [...new Set(sources.values())].sort((a, b) => a - b);
}
