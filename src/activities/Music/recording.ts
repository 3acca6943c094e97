// The child's own tune: when each note began and in which voice. The device keeps it between visits.

import { fieldsOf, isIndexBelow, SavedRecord } from '../../core/savedRecord';
import { VOICES } from './rules';

export const MOST_NOTES = 64;
export const LONGEST_MS = 20_000;
const HIGHEST_NOTE = 12;

export interface RecordedNote {
  note: number;
  /** In ms from the first note. */
  at: number;
  voice: number;
}

/** Makes a valid recording from anything that was stored, and leaves out what is no note. */
export function sanitizeRecording(value: unknown): RecordedNote[] {
  if (!Array.isArray(value)) return [];
  return value
    .slice(0, MOST_NOTES)
    .flatMap((entry): RecordedNote[] => {
      const { note, at, voice } = fieldsOf<RecordedNote>(entry);
      const timed = typeof at === 'number' && at >= 0 && at <= LONGEST_MS;
      if (!isIndexBelow(note, HIGHEST_NOTE + 1) || !timed) return [];
      return [{ note, at, voice: isIndexBelow(voice, VOICES.length) ? voice : 0 }];
    })
    .sort((a, b) => a.at - b.at);
}

export const recordedSong = new SavedRecord('quillmere-music-recording-v1', { read: sanitizeRecording });
