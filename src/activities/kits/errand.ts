// How a tool that two taps have sent to a place goes there, does its work and comes home.

import type { Vector3 } from 'three';

/** The tool is at its work from `arrives` to `leaves`, which are parts of its way. */
const ERRAND = { ms: 1300, stops: 4, arrives: 0.29, leaves: 0.71 };
/** What is left of an errand for a tool that is at its work. */
const WAY_HOME = { ms: 900, stops: 2 };

const stay = (place: Vector3, stops: number) => Array.from({ length: stops }, () => place);

export const errandTo = (place: Vector3) => ({ via: stay(place, ERRAND.stops), ms: ERRAND.ms });

/** A tool that has just done its work stays there for a moment, and comes home. */
export const errandFrom = (place: Vector3) => ({ via: stay(place, WAY_HOME.stops), ms: WAY_HOME.ms });

/** How long a tool is on its way to its work. */
export const SECONDS_TO_WORK = (ERRAND.arrives * ERRAND.ms) / 1000;

/** Whether the tool is at its work, so many seconds after it was sent. */
export function isAtWork(since: number): boolean {
  const part = (1000 * since) / ERRAND.ms;
  return part > ERRAND.arrives && part < ERRAND.leaves;
}
