// Plays the visitors' short tones. They are queued on a clock that stops with the game, so that none sounds in a pause.

import type { StopSound } from '../../core/sound';

const MOST_STOPS = 6;

export type PlayTone = (frequency: number, seconds: number, wave: OscillatorType) => StopSound | undefined;
export type VisitorTone = readonly [delay: number, frequency: number, seconds: number, wave?: OscillatorType];

interface QueuedTone {
  at: number;
  frequency: number;
  seconds: number;
  wave: OscillatorType;
}

export class VisitorVoice {
  private queue: QueuedTone[] = [];
  private clock = 0;
  private stops: StopSound[] = [];

  constructor(private readonly play: PlayTone) {}

  say(tones: readonly VisitorTone[]): void {
    for (const [delay, frequency, seconds, wave = 'sine'] of tones)
      this.queue.push({ at: this.clock + delay, frequency, seconds, wave });
  }

  step(dt: number): void {
    this.clock += dt;
    if (this.queue.length === 0) return;
    const due = this.queue.filter(({ at }) => at <= this.clock);
    this.queue = this.queue.filter(({ at }) => at > this.clock);
    for (const { frequency, seconds, wave } of due) {
      const stop = this.play(frequency, seconds, wave);
      if (stop) this.stops = [...this.stops, stop].slice(-MOST_STOPS);
    }
  }

  hush(): void {
    this.queue = [];
    for (const stop of this.stops) stop();
    this.stops = [];
  }
}
