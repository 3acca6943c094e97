// What things and animals tell by a movement, alike in all jungle games. Times are in seconds, unless told otherwise.

import type { Vector3 } from 'three';

/** How high a thing hovers that a tap has chosen. */
export const hover = (age: number, height: number): number => height + 0.05 * Math.sin(4 * age);

/** An animal shakes its head twice: how far it is turned so long after it began to wonder. */
export function headShake(since: number, { seconds, turn }: { seconds: number; turn: number }): number {
  return since < seconds ? turn * Math.sin((4 * Math.PI * since) / seconds) : 0;
}

/** A tool that is sent somewhere stays there for this part of its way, and comes home. */
const ERRAND = { ms: 1300, stops: 4, arrives: 0.29, leaves: 0.71 };

export const errandTo = (place: Vector3) => ({
  via: Array.from({ length: ERRAND.stops }, () => place),
  ms: ERRAND.ms,
});

/** Whether it is there, so long after it was sent. */
export function isAtWork(since: number): boolean {
  const part = (1000 * since) / ERRAND.ms;
  return part > ERRAND.arrives && part < ERRAND.leaves;
}
