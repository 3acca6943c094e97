// Reports the progress of a game in the reef or the jungle to the gameplay counters.

import type { counters } from '../../core/counters';

export interface GameplaySample {
  /** Grows by one with each "again". */
  round: number;
  /** One number for each thing that the round asks for; each only rises while the round lasts. */
  steps: readonly number[];
  mistakes: number;
  /** The round is over, and so is its closing show. */
  complete: boolean;
}

type Sink = Pick<typeof counters, 'collecting' | 'replay' | 'retry' | 'progress' | 'complete'>;

/** Compares each sample with the one before, so that no game counts its progress itself. */
export class GameplayObserver {
  private previous?: GameplaySample;

  constructor(private readonly sink: Sink) {}

  observe(sample: GameplaySample): void {
    const { sink, previous } = this;
    this.previous = sink.collecting ? { ...sample, steps: [...sample.steps] } : undefined;
    if (!this.previous || !previous) return;
    if (sample.round !== previous.round) return sink.replay();
    if (sample.mistakes > previous.mistakes) sink.retry();
    if (previous.steps.some((step, index) => sample.steps[index] > step)) sink.progress();
    if (sample.complete && !previous.complete) sink.complete();
  }
}
