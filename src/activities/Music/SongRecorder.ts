// Records the child's notes with their times. Only the first new note replaces the old tune, so a press on the button
// alone erases nothing. A tune is limited in time and notes.

import type { PlaybackTracker } from '../kits/PlaybackTracker';
import { LONGEST_MS, MOST_NOTES, type RecordedNote, recordedSong } from './recording';

export class SongRecorder {
  /** Loaded once. A tune that the device refuses to store can still be played until the game is closed. */
  notes = recordedSong.load();
  on = false;
  private recordingStart: number | null = null;
  private cancelEnd?: () => void;

  constructor(
    private readonly playback: PlaybackTracker,
    private readonly onFull: () => void,
  ) {}

  start(): void {
    this.on = true;
    this.recordingStart = null;
  }

  add(note: number, voice: number): void {
    const now = performance.now();
    if (this.recordingStart === null) {
      this.recordingStart = now;
      this.notes = [];
      this.limit();
    }
    const at = Math.min(LONGEST_MS, now - this.recordingStart);
    this.notes.push({ note, at, voice });
    this.saveRecording();
  }

  /** Ends the recording when the tune gets too long. Call it again after a restart, which ends all timers. */
  limit(): void {
    if (!this.on || this.recordingStart === null) return;
    const left = this.recordingStart + LONGEST_MS - performance.now();
    this.cancelEnd = this.playback.after(Math.max(0, left), this.onFull);
  }

  get full(): boolean {
    const last: RecordedNote | undefined = this.notes.at(-1);
    return this.notes.length >= MOST_NOTES || (last?.at ?? 0) >= LONGEST_MS;
  }

  stop(): void {
    this.on = false;
    this.cancelEnd?.();
    this.saveRecording();
  }

  private saveRecording(): void {
    recordedSong.save(this.notes);
  }
}
