// How a tool that two taps have sent to a place goes there, does its work and comes home.

import type { Vector3 } from 'three';

/** The tool is at its work from `arrives` to `leaves`, which are parts of its way. */
const ERRAND = { ms: 1300, stops: 4, arrives: 0.29, leaves: 0.71 };

export const errandTo = (place: Vector3) => ({
  via: Array.from({ length: ERRAND.stops }, () => place),
  ms: ERRAND.ms,
});

/** The rest of the errand of a tool that has just done its work: it stays there for a moment and comes home. */
export const errandFrom = (place: Vector3) => ({ via: [place, place], ms: 900 });

/** Whether the tool is at its work, so many seconds after it was sent. */
export function isAtWork(since: number): boolean {
  const part = (1000 * since) / ERRAND.ms;
  return part > ERRAND.arrives && part < ERRAND.leaves;
}
