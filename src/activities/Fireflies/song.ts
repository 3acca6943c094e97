// The lanterns' song: one note for each, in trail order, timed by the page's clock.

import { quietForTune } from '../../core/sound';
import type { GroveArt } from './diorama';
import type { LanternVoices } from './voices';

const FIRST_NOTE_MS = 250;
/** By then the reward's own tune is over. */
const AFTER_REWARD_MS = 1700;
const NOTE_MS = 440;
const NOTE_SECONDS = 0.35;

export class Song {
  /** The lantern that sings now, or -1. */
  position = -1;
  private started: number | null = null;
  /** Tells whether the first note may come. */
  private quiet = quietForTune();

  constructor(
    private readonly pattern: readonly number[],
    private readonly voices: LanternVoices,
    private readonly art: Pick<GroveArt, 'songNote'>,
    /** Whether the child sees the lanterns. The dialog for a new sticker covers them. */
    private readonly isSeen: () => boolean = () => true,
  ) {}

  get singing(): boolean {
    return this.started !== null;
  }

  /** Returns false if the song is being sung already. */
  start(afterReward = false): boolean {
    if (this.singing) return false;
    this.quiet = quietForTune();
    this.started = performance.now() + (afterReward ? AFTER_REWARD_MS : FIRST_NOTE_MS);
    return true;
  }

  /** Call this once a frame. Returns true at the end of the song. */
  advance(): boolean {
    if (this.started === null) return false;
    if (!this.quiet() || !this.isSeen()) this.putOff();
    const step = Math.floor((performance.now() - this.started) / NOTE_MS);
    if (step < 0 || step === this.position) return false;
    if (step >= this.pattern.length) {
      this.stop();
      return true;
    }
    this.position = step;
    this.art.songNote(step);
    this.voices.note(this.pattern[step], NOTE_SECONDS);
    return false;
  }

  private putOff(): void {
    this.started = Math.max(this.started!, performance.now() + FIRST_NOTE_MS);
    this.position = -1;
    this.art.songNote(-1);
  }

  stop(): void {
    this.started = null;
    this.position = -1;
    this.art.songNote(-1);
    this.voices.stop();
  }
}
