// The recorder on the piano: keeps each note of the child with its time. The first note starts the time, and the
// tape has an end.

import type { PlaybackTracker } from '../kits/playback';
import { LONGEST_MS, MOST_NOTES, type RecordedNote, recordedSong } from './recording';

export class SongRecorder {
  /** Read from the device once: what it refuses to store lives on here. */
  notes = recordedSong.load();
  on = false;
  private startedAt: number | null = null;
  private cancelEnd?: () => void;

  constructor(
    private readonly playback: PlaybackTracker,
    private readonly onFull: () => void,
  ) {}

  /** The old tune is gone at once. */
  start(): void {
    this.on = true;
    this.startedAt = null;
    this.notes = [];
    this.save();
  }

  add(note: number, voice: number): void {
    const now = performance.now();
    if (this.startedAt === null) {
      this.startedAt = now;
      this.cancelEnd = this.playback.after(LONGEST_MS, this.onFull);
    }
    const at = Math.min(LONGEST_MS, now - this.startedAt);
    this.notes.push({ note, at, voice });
    this.save();
  }

  get full(): boolean {
    const last: RecordedNote | undefined = this.notes.at(-1);
    return this.notes.length >= MOST_NOTES || (last?.at ?? 0) >= LONGEST_MS;
  }

  stop(): void {
    this.on = false;
    this.cancelEnd?.();
    this.save();
  }

  private save(): void {
    recordedSong.save(this.notes);
  }
}
