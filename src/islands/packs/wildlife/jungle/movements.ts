// Movements that several jungle games share. Times are in seconds, unless they are called `ms`.

import type { Vector3 } from 'three';

/** How high a chosen thing hovers at this age. */
export const hover = (age: number, height: number): number => height + 0.05 * Math.sin(4 * age);

/** How far an animal's head is turned while it shakes it twice. `since` counts from the start. */
export function headShake(since: number, { seconds, turn }: { seconds: number; turn: number }): number {
  return since < seconds ? turn * Math.sin((4 * Math.PI * since) / seconds) : 0;
}

/** A tool that a tap sends to a place works there from `arrives` to `leaves`, which are parts of its way. */
const ERRAND = { ms: 1300, stops: 4, arrives: 0.29, leaves: 0.71 };

export const errandTo = (place: Vector3) => ({
  via: Array.from({ length: ERRAND.stops }, () => place),
  ms: ERRAND.ms,
});

/** Whether a tool is at its work, so long after it was sent. */
export function isAtWork(since: number): boolean {
  const part = (1000 * since) / ERRAND.ms;
  return part > ERRAND.arrives && part < ERRAND.leaves;
}
