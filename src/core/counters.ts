// The gameplay counters' facade. Callers always go through `counters`, since start-up replaces it.

export const CONTROL_NAMES = ['none'] as const;

export type PauseReason = 'visibility' | 'focus' | 'dialog' | 'graphics';

export class GameplayCounters {
  area(_id: string): void {}
  control(_area: string, _name: string): void {}
  open(_id: string): void {}
  start(): void {}
  action(_name = 'tap'): void {}
  input(_gesture = true): void {}
  progress(): void {}
  retry(): void {}
  complete(): void {}
  replay(): void {}
  loadError(): void {}
  leave(_interrupted = false): void {}
  pause(_reason: PauseReason, _on: boolean): void {}
}

export let counters = new GameplayCounters();

export function replaceCounters(instance: GameplayCounters): void {
  counters = instance;
}

/** Counts the press of an activity's control under the name that fits it. */
export function countControlPress(_id: string): void {}
